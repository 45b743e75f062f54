import { execFileSync } from 'node:child_process'
import { rmSync } from 'node:fs'
import shareSamples from '@/service/samples/shared-folder'
import { chromium, headless } from '../scripts/system.js'

/** The tests in a browser run on the built interface, so that they meet what users meet. They all start with the same sample data, made once for a run. */
export default function setup() {
  rmSync('.data/failed', { recursive: true, force: true })
  process.env.CHROMIUM = chromium()
  process.env.HEADLESS = headless() ?? process.env.CHROMIUM
  execFileSync(process.execPath, ['scripts/build.js', '--gallery'], { stdio: 'inherit' })
  return shareSamples()
}
