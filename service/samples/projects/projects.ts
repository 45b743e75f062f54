import type { Samples } from '../samples'
import { sampleCompanyProjects } from './company-projects'
import { sampleGroups } from './groups'
import { samplePersonalProjects } from './personal-projects'

/** Bid projects come about as in real life: people act on them, on the days when they would have. */
export async function sampleProjects(samples: Samples) {
  const { clock, settings } = samples
  const { joiningTime } = settings
  settings.joiningTime = 0
  clock.set(clock.now() - 300 * 86_400_000)
  const groups = await sampleGroups(samples)
  clock.set(undefined)
  await sampleCompanyProjects(samples, groups)
  clock.set(undefined)
  await samplePersonalProjects(samples)
  settings.joiningTime = joiningTime
}
