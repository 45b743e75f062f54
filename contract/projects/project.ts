import type { DateTime, Id } from '../envelope'
import type { HeadImage, StoredFile } from '../files'

/** 0 while the project is only collected. */
export type StepCode = 0 | 10 | 20 | 30 | 40 | 50 | 60 | 70 | 80

/** 0 not started, 5 sent back, 10 in progress, 20 done, 30 closed with its project. */
export type StepStatus = 0 | 5 | 10 | 20 | 30

export interface Person {
  userId: Id
  realName: string
  /** Always there, empty without a picture. */
  avatar: HeadImage
}

export interface ProjectMember extends Person {
  bidRoleName: string
}

/** A group of qualifications that the tender asks for; `match` where the bidder holds one. */
export interface QualificationNeed {
  qualifTypeName: string
  list: { name: string, match: boolean }[]
}

export interface ProjectFacts {
  instId: Id
  projSecId: Id
  /** 2 entered by hand, 3 taken from a notice. */
  projSource: 2 | 3
  projSourceName: string
  projName: string
  projCode: string
  ownerName: string
  ownerLinkName: string
  /** Numbers only, joined by ",". */
  ownerLinkPhone: string
  bidApplyTimeEnd: DateTime
  bidOpenTime: DateTime
  /** In 万元. */
  secBudget: number | null
  cityCode: string
  cityName: string
  bidNoticeSrcUrl: string
  bidFlowFile?: StoredFile
  createTime: DateTime
  deleteTime?: DateTime
  /** When the project was terminated. */
  instEndTime?: DateTime
}

/** A project as every list sends it. */
export interface ProjectRow extends ProjectFacts {
  /** The project's current step. Lists of tasks have it under this name, other lists as `currentNodeCode`. */
  currentNodeIndex: StepCode
  /** Name of the current step; in a list of tasks, of the step that the task is about. The same holds for `stepStatus` and `stepOptUser`. */
  stepName: string
  stepStatus: StepStatus
  stepOptUser: Person[]
  currentNodeCode: StepCode
  createUser: Person[]
  createByRealName: string
  headUser: Person[]
  userGroupName: string
  tradeCenterName: string
  /** 0 the opening has passed, 1 it is near, 2 otherwise. */
  bidOpenStatus: 0 | 1 | 2
  qualifVo?: QualificationNeed[]
  /** How many percent of the qualifications that the tender asks for the bidder holds. */
  percentage: number
  canHandle: boolean
  canLookDetail: boolean
  stepOpenBidFinishTime?: DateTime
  stepBidWinStatus?: WinStatus
  stepBidWinStatusName?: string
  /** At step 70 only: 0 unsigned, 1 signed. */
  stepOpenBidSignatureStatus?: 0 | 1
}

export interface PersonalProjectRow extends ProjectRow {
  /** The data folder that the bid is prepared from. */
  entId?: Id
  enterpriseAlias: string
  remarks: string
  stepDocBuildStatus: StepStatus
  /** 999 pinned, else 100. */
  sortNum: number
}

/** 0 未记录, 1 已中标, 2 未中标, 3 流标, 4 废标. */
export type WinStatus = 0 | 1 | 2 | 3 | 4

/** What a project's own pages are told in both editions. They know its id from their address. */
interface ToldOfProject extends Pick<ProjectRow,
  | 'projName' | 'projSecId' | 'projCode' | 'projSource' | 'bidNoticeSrcUrl' | 'bidOpenTime' | 'secBudget' | 'cityName'
  | 'ownerName' | 'ownerLinkName' | 'ownerLinkPhone' | 'qualifVo' | 'createTime' | 'currentNodeCode'> {
  bidFlowFileId?: Id
  creatorName: string
  creatorHeadImg: HeadImage
  nextStepStatus: StepCode | null
  /** 1 good news, 2 a reviewer's opinion. */
  tipType: 1 | 2 | null
  tipText: string | null
}

export interface ProjectDetail extends ToldOfProject {
  headUserId?: Id
  headRealName: string
  /** Name of the bid group; empty until the project is handed to one. */
  groupUserName: string
  projUsers: ProjectMember[]
  /** Executors of the current step. */
  stepOptUser: Person[]
  /** The step that a reviewer may send the project back to. */
  preStepStatus: StepCode | null
  /** The finished step that the viewer may still take back. */
  canBackStepStatus: StepCode | null
  /** The viewer may act on the step whose page asks. */
  canHandle: boolean
  /** The viewer may change the members and terminate the project. */
  canManagement: boolean
}

export interface PersonalProjectDetail extends ToldOfProject,
  Pick<PersonalProjectRow, 'bidOpenStatus' | 'entId' | 'enterpriseAlias' | 'remarks' | 'currentNodeIndex'> {
  /** 1 running, 2 archived, 3 stopped. */
  instStatus: 1 | 2 | 3
  stepCurStatus: StepStatus
  stepDocBuildOptTime?: DateTime
  stepDocBuildFinishTime?: DateTime
}
