import { welcome } from './example/hello'
import { TimerJob } from './example/timer'

/*
 * The entry of a job's own process. It has no window and no log: what it says goes to the host.
 */
const jobs = {
  'example/hello': () => welcome(),
  'example/timer': (parameters: unknown) => new TimerJob(parameters).handle(),
}

export type JobName = keyof typeof jobs

const [name, parameters] = process.argv.slice(2)
jobs[name as JobName](JSON.parse(parameters))
