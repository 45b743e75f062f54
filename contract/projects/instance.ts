import type { EditorConfiguration } from '../documents/editor'
import type { DateTime, Id, Nothing, Paged, Paging } from '../envelope'
import type { StoredFile, Upload } from '../files'
import type { BothEditions } from './editions'
import type { Person, PersonalProjectDetail, ProjectDetail, StepCode, StepStatus } from './project'

export interface FlowStep {
  /** Node id of the step. */
  name: string
  stepName: string
  currentNodeCode: StepCode
  isCurrentNode: boolean
  stepStatus: StepStatus
  stepOptUser: Person[]
  stepFinishTime?: DateTime
  /** At step 70 only. */
  stepOpenBidSignatureStatus?: 0 | 1
}

export interface StepFiles {
  currentNodeIndex: StepCode
  files: StoredFile[]
}

export interface Dynamics {
  dynamicId: Id
  instId: Id
  currentNodeIndex: StepCode
  createTime: DateTime
  realName: string
  opContent: string
  opParams: { commentContent?: string }
}

export interface ProjectComment {
  instId: Id
  content: string
  currentNodeIndex?: number | string
  projSecId?: Id
  entId?: Id
}

export interface OperationLogRow {
  optUserName: string
  /** What was done, and to what. The two are shown as one text. */
  optDesc: string
  optName: string
  dataCtime: DateTime
  dataMtime: DateTime
}

export interface SharedInstanceServices {
  '/lh-bidctr/uws/proj/bidflow/file/list': { request: { instId: Id }, reply: StepFiles[] }
  /** An address that downloads the file. */
  '/lh-bidctr/uws/proj/bidflow/file/generation/url': { request: { fileId: Id }, reply: string }
  '/lh-bidctr/uws/proj/bidflow/file/preview': { request: { fileId: Id }, reply: EditorConfiguration }
  '/lh-bidctr/uws/proj/bidflow/dynamic/list': {
    /** Without `currentNodeIndex`, the dynamics of all steps. */
    request: Paging & { instId: Id, projSecId?: Id, currentNodeIndex?: number | string }
    reply: Paged<Dynamics>
  }
  '/lh-bidctr/uws/proj/bidflow/dynamic/comment': { request: ProjectComment, reply: Nothing }
}

export interface InstanceServices extends BothEditions<SharedInstanceServices> {
  /** `pageCode`: the step whose page asks. */
  '/lh-bidctr/uws/proj/bidflow/inst/detail': { request: { instId: Id, pageCode: number | string }, reply: ProjectDetail }
  '/lh-bidctr/uws/pe/inst/detail': { request: { instId: Id, pageCode: number | string }, reply: PersonalProjectDetail }
  '/lh-bidctr/uws/proj/bidflow/inst/list': { request: { instId: Id }, reply: FlowStep[] }
  '/lh-bidctr/uws/proj/bidflow/inst/add/user': { request: { instId: Id, userIdList: Id[] }, reply: Nothing }

  '/lh-bidctr/uws/proj/bidflow/project_inf/terminate': { request: { instId: Id, stepDecisionAuditDesc?: string }, reply: Nothing }
  '/lh-bidctr/uws/pe/proj_bid_flow/inst_start/stop': { request: { instId: Id }, reply: Nothing }
  '/lh-bidctr/uws/proj/bidflow/project_inf/archived': { request: { instId: Id }, reply: Nothing }
  '/lh-bidctr/uws/pe/proj_bid_flow/inst_start/archive': { request: { instId: Id }, reply: Nothing }
  /** Pins a personal task: 999 on top, 100 not. */
  '/lh-bidctr/uws/pe/inst/task/top': { request: { instId: Id, sortNum: number }, reply: Nothing }

  /** Files can be uploaded before their project exists. */
  '/lh-bidctr/uws/proj/bidflow/file/upload': { request: Upload & { instId: Id, nodeIndex: number | string }, reply: StoredFile }

  '/lh-bidctr/uws/proj_bid_flow/log/list': {
    /** `logType` "ENTINFO" for changes of the company's data, else the bid flow's log. */
    request: Paging & { logType?: string, logTimeStart?: string, logTimeEnd?: string, optDesc?: string }
    reply: Paged<OperationLogRow>
  }
}
