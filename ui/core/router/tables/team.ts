/*
 * Lists the team screens, at whose addresses the guard asks for the roles again. The two
 * `RolesPermissions` screens share one name for tabs and column settings, as do the two
 * `MemberJoiningApproval` ones; only their paths tell them apart.
 */
import { group, screen, unbuilt } from '../entries'

export const team = group('/team', { name: 'Team', icon: 'enterprise-center' }, [
  screen('org/employee', 'TeamOrgEmployee', '组织架构-成员', unbuilt),
  screen('org/dept', 'TeamOrgDept', '组织架构-部门', unbuilt),
  screen('organization', 'RelatedOrganizations', '关联组织', unbuilt),
  screen('group', 'TeamGroup', '用户组管理', unbuilt),
  screen('roles-permissions/achieve', 'RolesPermissions', '企业角色', unbuilt),
  screen('roles-permissions/workbenchRole', 'RolesPermissions', '工作台角色', unbuilt),
  screen('member-joining-approval/waitingApproval', 'MemberJoiningApproval', '等待审批', unbuilt),
  screen('member-joining-approval/joiningTeam', 'MemberJoiningApproval', '已加入团队', unbuilt),
  screen('setting', 'TeamSetting', '团队设置', unbuilt),
  screen('operationLog', 'OperationLog', '操作日志', unbuilt),
])
