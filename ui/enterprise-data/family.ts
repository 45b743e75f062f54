import type { Id, ResponseEnvelope } from '@/contract/envelope'
import type { ServicePath } from '@/contract/services'
import type { Body } from '@/ui/core/request/post'
import { request } from '@/ui/core/request/request'

/** Whose records are meant: those of a data folder in the personal edition, or without one the company's own. */
export type Folder = Id | '' | undefined

type Actions<Table> = { [Action in keyof Table]: { request: object, reply: unknown } }

/** The part of the service's paths that stands before each of the actions. */
type BaseOf<Table> = { [Path in ServicePath]: Path extends `${infer Base}${keyof Table & string}` ? Base : never }[ServicePath]

/** Requests for records that the service keeps twice, for companies and for data folders, with the same actions. */
export function family<Table extends Actions<Table>>(own: BaseOf<Table>, inFolder: BaseOf<Table>) {
  const ask = <Action extends keyof Table & string>(folder: Folder, action: Action, data: object = {}) =>
    request<Table[Action]['reply']>({ url: `${folder ? inFolder : own}${action}`, method: 'post', data })

  type Ask<Action extends keyof Table> = (folder: Folder, ...data: Body<Omit<Table[Action]['request'], 'entId'>>) => Promise<ResponseEnvelope<Table[Action]['reply']>>

  return {
    /** Sends the data folder's id along. */
    of: <Action extends keyof Table & string>(action: Action): Ask<Action> => (folder, ...[data]) => ask(folder, action, folder ? { ...data, entId: folder } : data),
    /** For actions that name a record by its id, and need no data folder. */
    plain: <Action extends keyof Table & string>(action: Action): Ask<Action> => (folder, ...[data]) => ask(folder, action, data),
  }
}
