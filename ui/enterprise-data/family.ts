import type { Id, ResponseEnvelope } from '@/contract/envelope'
import type { ServicePath } from '@/contract/services'
import type { Body } from '@/ui/core/request/post'
import { request } from '@/ui/core/request/request'

/** Whose records: a data folder of the personal edition; none for the company's own. */
export type Folder = Id | '' | undefined

type Actions<Table> = { [Action in keyof Table]: { request: object, reply: unknown } }

/** What stands before each of these actions in the service's paths. */
type BaseOf<Table> = { [Path in ServicePath]: Path extends `${infer Base}${keyof Table & string}` ? Base : never }[ServicePath]

/** Records that the service keeps twice, for companies and for data folders, under the same actions. */
export function family<Table extends Actions<Table>>(own: BaseOf<Table>, inFolder: BaseOf<Table>) {
  const ask = <Action extends keyof Table & string>(folder: Folder, action: Action, data: object = {}) =>
    request<Table[Action]['reply']>({ url: `${folder ? inFolder : own}${action}`, method: 'post', data })

  type Ask<Action extends keyof Table> = (folder: Folder, ...data: Body<Omit<Table[Action]['request'], 'entId'>>) => Promise<ResponseEnvelope<Table[Action]['reply']>>

  return {
    /** Tells the service which folder it is about. */
    of: <Action extends keyof Table & string>(action: Action): Ask<Action> => (folder, ...[data]) => ask(folder, action, folder ? { ...data, entId: folder } : data),
    /** For actions that name their records, and so need no folder. */
    plain: <Action extends keyof Table & string>(action: Action): Ask<Action> => (folder, ...[data]) => ask(folder, action, data),
  }
}
