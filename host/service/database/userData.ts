import { safeStorage } from 'electron'
import { JsonStore } from '../../framework/json-store'
import { Component } from '../../framework/registry'

type Values = Record<string, unknown>

const TOKEN = 'webToken'

/** Values that the interface keeps with the host: per user in `userData`, for the host itself in `os`. */
export class StorageService extends Component {
  private readonly userData = new JsonStore<Values>('userData', {})
  private readonly os = new JsonStore<Values>('os', {})
  private token: string | undefined

  setData(key: string, value: unknown): void {
    this.userData.set(key, value)
  }

  findAll(key: string): unknown {
    const value = this.userData.get(key)
    return isEmpty(value) ? [] : value
  }

  clearData(key: string): void {
    this.userData.set(key, [])
  }

  /** The token lies encrypted by the system's key store; where there is none, in memory only. */
  setOsData(key: string, value: unknown): void {
    if (key !== TOKEN) return this.os.set(key, value)
    this.token = String(value ?? '')
    this.os.set(TOKEN, this.token && hasKeyStore() ? safeStorage.encryptString(this.token).toString('base64') : '')
  }

  findToken(): string {
    this.token ??= this.storedToken()
    return this.token
  }

  private storedToken(): string {
    const stored = this.os.get(TOKEN)
    if (typeof stored !== 'string' || !stored || !hasKeyStore()) return ''
    try {
      return safeStorage.decryptString(Buffer.from(stored, 'base64'))
    } catch {
      // The key that encrypted the token is gone. The interface hands its token over again at its start.
      return ''
    }
  }
}

function hasKeyStore(): boolean {
  return safeStorage.isEncryptionAvailable()
    && (process.platform !== 'linux' || safeStorage.getSelectedStorageBackend() !== 'basic_text')
}

function isEmpty(value: unknown): boolean {
  return value === undefined || value === null || value === '' || (Array.isArray(value) && !value.length)
}
