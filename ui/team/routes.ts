import { screen, unbuilt, type Routes } from '@/ui/core/router/entries'

export const routes: Routes = {
  '/team': [
    screen('org/employee', 'TeamOrgEmployee', '组织架构-成员', unbuilt, { fresh: true }),
    screen('org/dept', 'TeamOrgDept', '组织架构-部门', unbuilt, { fresh: true }),
    screen('organization', 'RelatedOrganizations', '关联组织', unbuilt),
    screen('group', 'TeamGroup', '用户组管理', unbuilt, { fresh: true }),
    screen('roles-permissions/achieve', 'RolesPermissions', '企业角色', unbuilt, { fresh: true }),
    screen('roles-permissions/workbenchRole', 'RolesPermissions', '工作台角色', unbuilt, { fresh: true }),
    screen('member-joining-approval/waitingApproval', 'MemberJoiningApproval', '等待审批', unbuilt, { fresh: true }),
    screen('member-joining-approval/joiningTeam', 'MemberJoiningApproval', '已加入团队', unbuilt, { fresh: true }),
    screen('setting', 'TeamSetting', '团队设置', unbuilt),
    screen('operationLog', 'OperationLog', '操作日志', () => import('./settings/OperationLog.vue')),
  ],
}
