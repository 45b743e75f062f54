import type { DateTime } from '@/contract/envelope'
import type { StepCode, StepStatus, WinStatus } from '@/contract/projects/project'
import type { Competitor, CostFees, Submission, Verdict } from '@/contract/projects/steps'
import { Table, type RecordFile } from '../engine/database'

/** Whose a project is: the company's, or in the personal edition the user's own. */
export interface Owner {
  entId?: number
  userId?: number
}

export type ProjectState =
  | 'collected'
  | 'proposed'
  | 'approved'
  | 'running'
  | 'finished'
  | 'archived'
  | 'terminated'
  | 'deleted'

export interface Project extends Owner {
  instId: number
  /** The tender section it came from; for one made by hand an id of its own. */
  projSecId: number
  /** 2 entered by hand, 3 taken from a notice. */
  projSource: 2 | 3
  projName: string
  projCode: string
  ownerName: string
  ownerLinkName: string
  ownerLinkPhone: string
  bidApplyTimeEnd: DateTime
  bidOpenTime: DateTime
  secBudget: number | null
  cityCode: string
  tradeCenterCode?: string
  /** Only for projects entered by hand: a notice has the address of its page itself. */
  bidNoticeSrcUrl: string
  bidFlowFile?: number
  /** What was handed in with each step. */
  attachments: Partial<Record<StepCode, number[]>>

  state: ProjectState
  /** 0 before the first step. */
  step: StepCode
  steps: Step[]
  /** A manager made it by hand and has not chosen a group yet. */
  draft?: boolean
  /** Copied from the bid group when the flow starts. */
  group?: { groupId: number, groupName: string, headUserId: number }
  members: number[]
  /** Personal edition: the data folder that the bid is prepared from. */
  folder?: { folderId: number, enterpriseAlias: string, remarks: string }
  /** Personal edition: 999 on top of the tasks, else 100. */
  sortNum: number

  creatorId: number
  createTime: DateTime
  deleteTime?: DateTime
  instEndTime?: DateTime
  finishTime?: DateTime

  analysis?: { analysisDesc: string }
  cost?: CostFees<number | null>
  review?: Verdict
  submission?: Submission
  opening?: Opening
}

export interface Opening {
  kvalue: string
  stepBidWinStatus: WinStatus | null
  resultDesc: string
  competitorList: Competitor[]
}

export interface Step {
  code: StepCode
  status: StepStatus
  executors: number[]
  startTime?: DateTime
  /** When the step last came to its executors again: sent or taken back, taken up once more, or given to somebody else. */
  cameTime?: DateTime
  finishTime?: DateTime
  finishedBy?: number
  /** A reviewer's opinion, from the send-back until the step is handed in again. */
  returned?: string
  /** At step 70: the documents are signed. */
  signed?: boolean
}

export interface DynamicsEntry {
  dynamicId: number
  instId: number
  step: StepCode
  userId: number
  realName: string
  opContent: string
  comment?: string
  createTime: DateTime
}

export interface LogEntry {
  logId: number
  entId: number
  logType: 'BIDFLOW' | 'ENTINFO'
  optUserName: string
  optDesc: string
  optName: string
  dataCtime: DateTime
}

export interface BidGroupRecord {
  groupId: number
  entId: number
  groupName: string
  groupSummary: string
  leaderUserId: number
  memberIds: number[]
  tpltSnsId: number
  /** Node ids with their executors, in the order in which they were set. */
  executors: { node: string, userId: number }[]
  createTime: DateTime
}

/** Given out before the project exists, so that files can be uploaded for it. */
export interface ProjectId {
  instId: number
  userId: number
}

/** A company's own word on whether a flow template is offered. */
export interface FlowTemplateSwitch {
  key: string
  openStatus: 1 | 2
}

export function projectTables(file: RecordFile) {
  return {
    projects: new Table<Project>(file, 'project', 'instId'),
    projectIds: new Table<ProjectId>(file, 'projectId', 'instId'),
    dynamics: new Table<DynamicsEntry>(file, 'dynamics', 'dynamicId'),
    bidLogs: new Table<LogEntry>(file, 'bidLog', 'logId'),
    bidGroups: new Table<BidGroupRecord>(file, 'bidGroup', 'groupId'),
    flowTemplateSwitches: new Table<FlowTemplateSwitch>(file, 'flowTemplateSwitch', 'key'),
  }
}
