import { execFileSync } from 'node:child_process'
import { rmSync } from 'node:fs'
import shareSamples from '@/service/samples/shared-folder'
import { chromium, headless } from '../scripts/system.js'

/** Journeys run on the built interface, so that they meet what users meet. All share the sample data of their run. */
export default function setup() {
  rmSync('.data/failed', { recursive: true, force: true })
  process.env.CHROMIUM = chromium()
  process.env.HEADLESS = headless() ?? process.env.CHROMIUM
  execFileSync(process.execPath, ['scripts/build.js', '--gallery'], { stdio: 'inherit' })
  return shareSamples()
}
