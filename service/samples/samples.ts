import type { Gateway } from '../engine/gateway'
import type { Service } from '../service'
import type { SampleFiles } from './files'

/** What the samples of every area are made with. */
export interface Samples extends Service, SampleFiles {
  /** Posts to a path as a client would. */
  act: Gateway['act']
}
