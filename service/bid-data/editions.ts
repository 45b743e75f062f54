import { memberOf } from '../companies/viewer'
import { forbid, found } from '../engine/answers'
import type { Incoming, Result, SignedIn } from '../engine/gateway'
import { writeLog } from '../projects/flow/journal'

/** Whose records a path works on, and who may change them. */
export interface Edition {
  /** The company, or the data folder that the request names. */
  place: (call: SignedIn, entId: unknown) => number
  sees: (call: SignedIn, entId: number) => boolean
  /** Refuses those who may only read, and writes all other changes into the company's log. */
  change: (call: SignedIn, what: string, name: string) => void
}

/** The current company's records. Which company a request names doesn't matter. */
export const company: Edition = {
  place: call => memberOf(call).entId,
  sees: (call, entId) => memberOf(call).entId === entId,
  change: (call, what, name) => {
    const { entId, realName, roleCode, bidRoleCode } = memberOf(call)
    if (roleCode === '1000' && (!bidRoleCode || bidRoleCode === '1002')) forbid()
    writeLog(call, entId, realName, 'ENTINFO', `${what}：`, name)
  },
}

/** The data folders of a user who works alone, in the personal edition. */
export const personal: Edition = {
  place: (call, entId) => {
    const folder = call.store.dataFolders.get(entId)
    return found(folder?.userId === call.viewer.userId && folder, '企业资料不存在或已删除').entId
  },
  sees: ({ store, viewer }, entId) => store.dataFolders.get(entId)?.userId === viewer.userId,
  change: () => {},
}

interface Action {
  request: object
  reply: unknown
}

/** Handlers of paths that begin alike, by the rest of their paths. */
export type ActionHandlers<Actions extends { [Name in keyof Actions]: Action }> = {
  [Name in keyof Actions]: (call: SignedIn & { request: Incoming<Actions[Name]['request']> }) => Result<Actions[Name]['reply']>
}

export function below<Base extends string, Actions extends object>(base: Base, actions: Actions) {
  return Object.fromEntries(Object.entries(actions).map(([name, handler]) => [base + name, handler])) as
    { [Name in keyof Actions & string as `${Base}${Name}`]: Actions[Name] }
}
