import type { CertificationFile, CertificationFileList, CertificationNumber, CertificationText } from '@/contract/companies/certification'
import type { NoticeStatus } from '@/contract/companies/notices'
import type { DateTime } from '@/contract/envelope'
import { Table, type RecordFile } from '../engine/database'

export interface Company {
  entId: number
  enterpriseName: string
  entHeadImg?: number
  entDesc: string
  entEmail: string
  entPhone: string
  /** 1: join requests wait for an administrator; 2: they are agreed at once. */
  entJoinReviewFlag: 1 | 2
  needReplenishment: boolean
  /** When the certification first passed. */
  certifiedAt?: DateTime
  createTime: DateTime
  /** The company's own names for workbench roles. */
  bidRoleNames?: Partial<Record<WorkbenchRole, string>>
}

/** One for each company; before there is a company, one for each applicant. */
export interface CertificationRecord {
  certId: number
  entId?: number
  /** Who applies. */
  userId: number
  texts: Partial<Record<CertificationText, string>>
  numbers: Partial<Record<CertificationNumber, number>>
  /** Ids of stored files. */
  files: Partial<Record<CertificationFileList | CertificationFile, number[]>>
  /** Absent: never submitted. 0 under review, 1 passed, 2 refused. */
  auditStepStatus?: 0 | 1 | 2
  authFailReason?: string
}

/** One person in one company. */
export interface Member {
  entUserId: number
  entId: number
  /** Absent until the person has signed in. */
  userId?: number
  bindPhone: string
  realName: string
  position: string
  bindEmail: string
  roleCode: EnterpriseRole
  bidRoleCode?: WorkbenchRole
  deptId?: number
  inviterUserId?: number
  /** 1 normal, 4 not joined yet, 5 not activated. */
  jobStepStatus: 1 | 4 | 5
  createTime: DateTime
}

export type EnterpriseRole = '0' | 'root' | '1000'
export type WorkbenchRole = '0' | 'root' | '1000' | '1001' | '1002'

export interface DepartmentRecord {
  deptId: number
  entId: number
  /** 0 on the root, which stands for the whole company. */
  parentId: number
  deptName: string
  deptHeadUserId?: number
  sortNum?: number
}

export interface JoinRequest {
  applyId: number
  entId: number
  userId: number
  realName: string
  applyRemark: string
  /** Who made the invitation that led to the request. */
  inviterUserId?: number
  /** 1 waiting, 2 agreed, 3 refused. */
  stepStatus: 1 | 2 | 3
  createTime: DateTime
  auditUserId?: number
  auditTime?: DateTime
}

export interface InviteCode {
  code: string
  entId: number
  userId: number
  end: number
}

/** Two associated companies, and what each shares with the other. */
export interface OrgLink {
  entJoinId: number
  fromEntId: number
  toEntId: number
  fromShares: string
  toShares: string
}

export interface OrgRequestRecord {
  applyId: number
  fromEntId: number
  toEntId: number
  /** 1 to associate, 2 to end the association. */
  applyType: 1 | 2
  applyUserId: number
  auditUserId?: number
  /** 0 waiting, 1 agreed, 2 refused. */
  authStatus: 0 | 1 | 2
  createTime: DateTime
}

export interface NoticeRecord {
  entNoticeId: number
  entId: number
  userId: number
  noticeTitle: string
  noticeContent: string
  /** Departments' ids and members' user ids. */
  recipients: number[]
  noticeStatus: NoticeStatus
  sendTime?: DateTime
  createTime: DateTime
  /** The members that the notice was sent to, and those of them who opened it. */
  receivers: number[]
  readers: number[]
}

export interface OperationLogRecord {
  logId: number
  entId: number
  userId: number
  optUserName: string
  optDeptName: string
  /** What was done, as one sentence. */
  optName: string
  dataCtime: DateTime
}

export function companyTables(file: RecordFile) {
  return {
    companies: new Table<Company>(file, 'company', 'entId'),
    certifications: new Table<CertificationRecord>(file, 'certification', 'certId'),
    members: new Table<Member>(file, 'member', 'entUserId'),
    departments: new Table<DepartmentRecord>(file, 'department', 'deptId'),
    joinRequests: new Table<JoinRequest>(file, 'joinRequest', 'applyId'),
    inviteCodes: new Table<InviteCode>(file, 'inviteCode', 'code'),
    orgLinks: new Table<OrgLink>(file, 'orgLink', 'entJoinId'),
    orgRequests: new Table<OrgRequestRecord>(file, 'orgRequest', 'applyId'),
    notices: new Table<NoticeRecord>(file, 'notice', 'entNoticeId'),
    operationLog: new Table<OperationLogRecord>(file, 'operationLog', 'logId'),
  }
}
