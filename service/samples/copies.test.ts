/*
 * Checks that a folder filled by copySamples opens as a service whose store already holds the one
 * mark of a finished load; SAMPLES names the shared folder.
 */
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, it } from 'vitest'
import { openService } from '../service'
import { copySamples } from './copies'

it('gives a test a copy of the loaded samples, so that it needn\'t load them anew', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'vuru-copy-'))
  await copySamples(process.env.SAMPLES!, folder)
  const { store, close } = await openService(folder, () => '')
  expect(store.samples.size).toBe(1)
  close()
  await rm(folder, { recursive: true })
})
