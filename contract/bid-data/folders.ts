import type { Id, Nothing } from '../envelope'

/** A personal user's set of records of one company that the user bids for. */
export interface DataFolder {
  entId: Id
  enterpriseAlias: string
  remarks: string
  /** 999 pinned, else 100. */
  sortNum: number
  /** Running projects, and all of them. */
  projNum: number
  projSumNum: number
}

export interface FolderServices {
  '/lh-bidctr/uws/pe/pe_enterprise_inf_mgr/list_enterprise_alias': { request: Nothing, reply: DataFolder[] }
  '/lh-bidctr/uws/pe/pe_enterprise_inf_mgr/add_enterprise_alias': { request: { enterpriseAlias: string, remarks?: string }, reply: Nothing }
  '/lh-bidctr/uws/pe/pe_enterprise_inf_mgr/edit_enterprise_alias': {
    request: { entId: Id, enterpriseAlias: string, remarks?: string }
    reply: Nothing
  }
  /** True when the name is free. */
  '/lh-bidctr/uws/pe/pe_enterprise_inf_mgr/check_enterprise_alias': { request: { entId?: Id, enterpriseAlias: string }, reply: boolean }
  '/lh-bidctr/uws/pe/pe_enterprise_inf_mgr/top_enterprise_alias': { request: { entId: Id, sortNum: number }, reply: Nothing }
  '/lh-bidctr/uws/pe/pe_enterprise_inf_mgr/delete_enterprise_alias': { request: { entId: Id }, reply: Nothing }
}
