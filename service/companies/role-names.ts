/*
 * Holds the fixed tables of company roles and workbench roles, with the lookups that turn a
 * member's stored code into a role or a name. Both tables use the same codes for different roles,
 * so '1000' is 团队成员 in one and 主管 in the other, and a code must be looked up in its own table.
 */
import type { Role } from '@/contract/companies/companies'
import type { Stored } from '../engine/database'
import type { Company, EnterpriseRole, Member, WorkbenchRole } from './records'

/** The roles are the same in every company, which may only rename those of the workbench. */
export const enterpriseRoles: { roleId: number, roleCode: EnterpriseRole, roleName: string }[] = [
  { roleId: 1, roleCode: '0', roleName: '创建者' },
  { roleId: 2, roleCode: 'root', roleName: '超级管理员' },
  { roleId: 3, roleCode: '1000', roleName: '团队成员' },
]

export const workbenchRoles: { roleId: number, roleCode: WorkbenchRole, roleName: string }[] = [
  { roleId: 11, roleCode: '0', roleName: '项目拥有者' },
  { roleId: 12, roleCode: 'root', roleName: '项目管理员' },
  { roleId: 13, roleCode: '1000', roleName: '主管' },
  { roleId: 14, roleCode: '1001', roleName: '投标专员' },
  { roleId: 15, roleCode: '1002', roleName: '预算员' },
]

/**
 * The `!` relies on the table having a row for each `EnterpriseRole`; a new code needs a row here
 * first.
 */
export function enterpriseRole({ roleCode }: Stored<Member>): Role {
  return enterpriseRoles.find(role => role.roleCode === roleCode)!
}

/** Absent for a member without a workbench role. */
export function bidRoleName(company: Stored<Company>, roleCode: WorkbenchRole | undefined): string | undefined {
  // With '1001' and no name set by the company, the result is 投标专员.
  return roleCode && (company.bidRoleNames?.[roleCode] ?? workbenchRoles.find(role => role.roleCode === roleCode)!.roleName)
}
