/*
 * Lists what the company management area offers, as plain data in three groups: quick actions,
 * workbench and team. An entry leads to a `path` or opens a `dialog`, and `right` holds the role
 * check itself, not its result, so it's evaluated when called and not when the module loads.
 */
import type { IconName } from '@/ui/core/icons/drawings'
import { isCompanyDataEditor, isCompanyManager } from '@/ui/core/utils/roles'

/**
 * The type doesn't demand a `path` or a `dialog`, so an entry with neither would compile and lead
 * nowhere.
 */
export interface Entry {
  icon: IconName
  /** Makes neighbouring entries look different. */
  colour?: 'sky' | 'teal' | 'leaf' | 'orange'
  text: string
  description?: string
  path?: string
  /** The dialog that the entry opens if it has no `path`. */
  dialog?: 'invite' | 'add'
  /** Who may use the entry; all others see it, and are refused. */
  right?: () => boolean
}

/**
 * All four need a company manager. Two lead to pages, while inviting and adding members open
 * dialogs.
 */
export const actions: Entry[] = [
  { icon: 'join-approval', text: '加入审批', path: '/team/member-joining-approval/waitingApproval', right: isCompanyManager },
  { icon: 'invite-to-join', colour: 'teal', text: '邀请加入', dialog: 'invite', right: isCompanyManager },
  { icon: 'add-members', colour: 'sky', text: '添加成员', dialog: 'add', right: isCompanyManager },
  { icon: 'enterprise-certification', colour: 'leaf', text: '企业认证', path: '/enterprise/certification', right: isCompanyManager },
]

/**
 * The rights differ here: company data needs `isCompanyDataEditor`, the bidding process a manager,
 * and bid groups have no `right`, so they're open to everybody.
 */
export const workbenchEntries: Entry[] = [
  { icon: 'enterprise-information', text: '企业资料', description: '完整真实呈现企业基本信息', path: '/workbench/enterprise-info', right: isCompanyDataEditor },
  { icon: 'process-configuration', text: '投标流程配置', description: '设置适合自己企业的投标流程', path: '/workbench/flow-manage', right: isCompanyManager },
  { icon: 'user-groups', colour: 'sky', text: '投标小组', description: '创建投标小组，自动分配成员制标', path: '/workbench/bidGroup' },
]

/**
 * Only the organisation chart is open to everybody.
 */
export const teamEntries: Entry[] = [
  { icon: 'organizational-structure', text: '组织架构', description: '企业的流程运转、部门设置及职能规划的结构依据', path: '/team/org/employee' },
  { icon: 'role-permissions', colour: 'teal', text: '角色与权限', description: '配置角色来实现权限管控', path: '/team/roles-permissions/achieve', right: isCompanyManager },
  { icon: 'team-settings', colour: 'sky', text: '团队设置', description: '团队基础设置', path: '/team/setting', right: isCompanyManager },
  { icon: 'oplog', colour: 'orange', text: '操作日志', description: '记录企业内所有的用户操作记录', path: '/team/operationLog', right: isCompanyManager },
]
