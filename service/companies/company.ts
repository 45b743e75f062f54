import type { CertificationStep, CompanyStatus, NewCompany } from '@/contract/companies/companies'
import { found, refuse } from '../engine/answers'
import type { Stored } from '../engine/database'
import type { Incoming } from '../engine/gateway'
import { required, text } from '../engine/read'
import type { Service } from '../service'
import type { CertificationRecord, Company } from './records'

/** Makes a company with its root department; the user becomes its creator. */
export function createCompany(service: Service, userId: number, request: Incoming<NewCompany>): Stored<Company> {
  const { store, clock, nextId } = service
  const { nickName, bindPhone } = found(store.users.get(userId))
  const enterpriseName = freeName(service, request.enterpriseName)
  const company = store.companies.put({
    entId: nextId(),
    enterpriseName,
    entDesc: text(request.entDesc, 500),
    entEmail: text(request.entEmail, 100),
    entPhone: text(request.entPhone, 50),
    entJoinReviewFlag: 1,
    needReplenishment: false,
    createTime: clock.text(),
  })
  const { entId, createTime } = company
  const { deptId } = store.departments.put({ deptId: nextId(), entId, parentId: 0, deptName: enterpriseName })
  store.members.put({
    entUserId: nextId(), entId, userId, bindPhone, realName: nickName, position: '', bindEmail: '',
    roleCode: '0', bidRoleCode: '0', deptId, jobStepStatus: 1, createTime,
  })
  return company
}

/**
 * Changes the given fields. A new name also becomes that of the root department, and of the company in its bids unless
 * another one was entered for these.
 */
export function changeCompany({ store }: Service, entId: number, change: Partial<Company>): void {
  const former = store.companies.get(entId)?.enterpriseName
  const { enterpriseName } = store.companies.patch(entId, change)
  const root = store.departments.find(each => each.entId === entId && !each.parentId)
  if (root && root.deptName !== enterpriseName) store.departments.patch(root.deptId, { deptName: enterpriseName })
  const data = store.information.get(entId)?.data
  if (data?.enterpriseName === former) store.information.patch(entId, { data: { ...data, enterpriseName } })
}

/** Reads a company's name, and refuses one that another company has. */
export function freeName({ store }: Service, value: unknown, entId?: number): string {
  const name = required(value, '企业名称', 50)
  const taken = store.companies.find(company => company.enterpriseName === name && company.entId !== entId)
  return taken ? refuse('该企业已存在') : name
}

export function certificationOf({ store }: Service, entId: number): Stored<CertificationRecord> | undefined {
  return store.certifications.find(certification => certification.entId === entId)
}

export function companyStatus(service: Service, { entId, certifiedAt }: Stored<Company>): CompanyStatus {
  if (certificationOf(service, entId)?.auditStepStatus === 0) return 2
  return certifiedAt ? 1 : 0
}

/** The step of certification that members see: a certified company stays so while new papers are looked at. */
export function certificationStep(service: Service, { entId, certifiedAt }: Stored<Company>): CertificationStep {
  return certifiedAt ? 1 : certificationOf(service, entId)?.auditStepStatus ?? null
}

/** How a company appears to people outside it. */
export function introduce(service: Service, { entId, enterpriseName }: Stored<Company>) {
  const creator = service.store.members.find(member => member.entId === entId && member.roleCode === '0')
  return {
    entName: enterpriseName,
    mainUserName: creator?.realName ?? '',
    legalFullName: certificationOf(service, entId)?.texts.legalName ?? '',
  }
}
