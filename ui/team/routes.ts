/*
 * Lists the screens under `/team`, each with a path, a name, a title and a loader. The loaders are
 * functions around `import()`, so a screen's code isn't fetched before its loader runs. A name can
 * stand for two paths, as with both `roles-permissions` entries and both `member-joining-approval`
 * ones, so only the path tells these apart. Three entries leave out the `fresh` flag.
 */
import { screen, type Routes } from '@/ui/core/router/entries'

export const routes: Routes = {
  '/team': [
    screen('org/employee', 'TeamOrgEmployee', '组织架构-成员', () => import('./members/Employee.vue'), { fresh: true }),
    screen('org/dept', 'TeamOrgDept', '组织架构-部门', () => import('./departments/Dept.vue'), { fresh: true }),
    screen('organization', 'RelatedOrganizations', '关联组织', () => import('./organizations/RelatedOrganizations.vue')),
    screen('group', 'TeamGroup', '用户组管理', () => import('./groups/TeamGroup.vue'), { fresh: true }),
    screen('roles-permissions/achieve', 'RolesPermissions', '企业角色', () => import('./roles/achieve'), { fresh: true }),
    screen('roles-permissions/workbenchRole', 'RolesPermissions', '工作台角色', () => import('./roles/workbenchRole'), { fresh: true }),
    screen('member-joining-approval/waitingApproval', 'MemberJoiningApproval', '等待审批', () => import('./joining/waitingApproval'), { fresh: true }),
    screen('member-joining-approval/joiningTeam', 'MemberJoiningApproval', '已加入团队', () => import('./joining/JoinRequests.vue'), { fresh: true }),
    screen('setting', 'TeamSetting', '团队设置', () => import('./settings/TeamSetting.vue')),
    screen('operationLog', 'OperationLog', '操作日志', () => import('./settings/OperationLog.vue')),
  ],
}
