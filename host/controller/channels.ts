import type { HostChannel } from '@/contract/host'
import { DatabaseController } from './database'
import { DownloadController } from './download'
import { ExampleController } from './example'
import { FormController } from './forms'
import { FrameworkController } from './framework'
import { OsController } from './os'
import { SystemController } from './system'
import { UserDataController } from './userData'

/** A channel is named after its controller's key here and one of that controller's methods, as "controller.forms.loginWindow". */
export const channels = {
  forms: new FormController(),
  os: new OsController(),
  system: new SystemController(),
  framework: new FrameworkController(),
  example: new ExampleController(),
  download: new DownloadController(),
  database: new DatabaseController(),
  userData: new UserDataController(),
}

type Controllers = typeof channels
type Offered = { [Module in keyof Controllers]: `controller.${Module}.${keyof Controllers[Module] & string}` }[keyof Controllers]

// Compiles only while the host offers the contract's channels and no other.
true satisfies [Exclude<Offered, HostChannel>, Exclude<HostChannel, Offered>] extends [never, never] ? true : never
