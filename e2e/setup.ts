import { execFileSync } from 'node:child_process'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { startServer } from '@/service/server'
import { chromium } from '../scripts/system.js'

/** Journeys run on the built interface, so that they meet what users meet. The sample data is made once, and copied for each. */
export default async function setup() {
  process.env.CHROMIUM = chromium()
  execFileSync(process.execPath, ['scripts/build.js', '--gallery'], { stdio: 'inherit' })
  const folder = mkdtempSync(join(tmpdir(), 'vuru-samples-'))
  await (await startServer({ folder, port: 0 })).close()
  process.env.SAMPLES = folder
  return () => rmSync(folder, { recursive: true, force: true })
}
