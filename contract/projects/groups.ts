import type { Id, Nothing, Paged, Paging } from '../envelope'
import type { HeadImage } from '../files'
import type { Person, ProjectMember } from './project'

export interface FlowTemplateNode {
  /** "start_service", "end_01", or the id of a step. */
  id: string
  name: string
  /** JSON with `wbRoleName`, the workbench role in charge. */
  bindData?: string
  /** The role in `bindData` as plain text, as bid groups have it. */
  bindDataWbRoleName?: string
}

export interface FlowTemplate {
  tpltId: Id
  /** The id by which bid groups name their template. */
  tpltSnsId: Id
  tpltName: string
  tpltDesc: string
  /** 1 on, 2 off: not offered for new groups. */
  openStatus: 1 | 2
  feTpltDefDtlDto: { nodeList: FlowTemplateNode[] }
}

export interface BidGroupRow {
  groupId: Id
  groupName: string
  groupSummary: string
  headUser: Person[]
  feFlowTpltName: string
  memberNum: number
}

export interface Executor extends Person {
  /** `entId`, "_", `userId`. */
  userKey: string
}

/** The executor of each step, by the step's node id, in the order in which they were chosen. Each list holds just one person. */
export type ExecutorMap = Record<string, Executor[]>

export interface BidGroup {
  groupId: Id
  groupName: string
  groupSummary: string
  leaderUserId: Id
  leaderUserName: string
  leaderUserAvator: HeadImage
  feFlowTpltSnsId: Id
  feFlowTpltName: string
  groupUserList: ProjectMember[]
  feTpltNodeList: FlowTemplateNode[]
  flowNodeClaimUsersMap: ExecutorMap
}

export interface BidGroupForm {
  groupName: string
  groupSummary: string
  /** People as `entId`, "_", `userId`. */
  leaderUserKey: string
  groupUserKeyList: string[]
  flowTpltSnsId: Id
  flowNodeClaimUsersMap: ExecutorMap
}

export interface GroupServices {
  /** `openStatus`: 0 all templates, 1 only those switched on. */
  '/lh-bidctr/uws/proj_bid_flow/tplt_cfg/list': { request: Paging & { openStatus: number }, reply: Paged<FlowTemplate> }
  '/lh-bidctr/uws/proj_bid_flow/tplt_cfg/detail': { request: { tpltId: Id }, reply: FlowTemplate }
  '/lh-bidctr/uws/proj_bid_flow/tplt_cfg/mdf_tplt_open_staus': { request: { tpltId: Id, openStatus: number }, reply: Nothing }

  '/lh-bidctr/uws/ent/user_group/list': { request: Paging & { searchWord?: string }, reply: Paged<BidGroupRow> }
  '/lh-bidctr/uws/ent/user_group/detail': { request: { groupId: Id }, reply: BidGroup }
  '/lh-bidctr/uws/ent/user_group/create': { request: BidGroupForm, reply: Nothing }
  '/lh-bidctr/uws/ent/user_group/edit': { request: BidGroupForm & { groupId: Id }, reply: Nothing }
  /** False while projects of the group are running: nothing was deleted. */
  '/lh-bidctr/uws/ent/user_group/remove': { request: { groupId: Id }, reply: boolean }
}
