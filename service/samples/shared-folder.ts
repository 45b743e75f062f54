import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

/** Where the tests of one run find the sample data that the first of them makes. */
export default function setup() {
  const folder = mkdtempSync(join(tmpdir(), 'vuru-samples-'))
  process.env.SAMPLES = folder
  return () => rmSync(folder, { recursive: true, force: true })
}
