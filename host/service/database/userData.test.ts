/*
 * Saves a token, reads it back from the same service, then from a new one that has only the file,
 * as after a restart. The key store is simulated, and its name decides whether anything may reach
 * the disk.
 */
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, it, vi } from 'vitest'
import { StorageService } from './userData'

const { folder, keys } = vi.hoisted(() => ({ folder: { path: '' }, keys: { store: '' } }))
vi.mock('../../framework/paths', () => ({ dataDir: () => folder.path }))
vi.mock('../../framework/logger', () => ({}))
vi.mock('electron', () => ({
  safeStorage: {
    isEncryptionAvailable: () => true,
    getSelectedStorageBackend: () => keys.store,
    // Reversing the bytes stands in for encryption: it can be undone, yet the token no longer
    // appears in the file.
    encryptString: (text: string) => Buffer.from(text).reverse(),
    decryptString: (data: Buffer) => data.reverse().toString(),
  },
}))
folder.path = mkdtempSync(join(tmpdir(), 'vuru-token-'))
afterAll(() => rmSync(folder.path, { recursive: true }))

it.each([
  ['gnome_libsecret', 'token'],
  // This key store encrypts with a password that everybody knows.
  ['basic_text', ''],
])('keeps the sign-in over a restart only with a safe key store: %s gives back "%s"', (store, found) => {
  keys.store = store
  const service = new StorageService()
  service.setOsData('webToken', 'token')
  // This comes from memory, so it holds with either key store.
  expect(service.findToken()).toBe('token')
  // `dG9rZW4` is "token" in Base64, so merely encoding it would fail here too. The key `webToken`
  // doesn't match, because of its capital T.
  expect(readFileSync(join(folder.path, 'os.json'), 'utf8')).not.toMatch(/token"|dG9rZW4/)
  expect(new StorageService().findToken()).toBe(found)
})
