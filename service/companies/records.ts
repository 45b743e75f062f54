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
  certifiedAt?: DateTime
  createTime: DateTime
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

export function companyTables(file: RecordFile) {
  return {
    companies: new Table<Company>(file, 'company', 'entId'),
    members: new Table<Member>(file, 'member', 'entUserId'),
  }
}
