/*
 * Holds the sidebar's menus as plain data: a tree for each edition's workbench, one for the team
 * pages, and a short list that stands beneath the workbench menu. A reader picks the workbench
 * tree by edition and tells entries apart by shape, since a leaf has `url` and a group has
 * `children`. Role checks are stored as functions and not called here, so their answer can follow
 * the user at the time of asking, not the moment when the module loads.
 */
import type { Edition } from '@/contract/platform/profile'
import { VERSION_ENT, VERSION_PERSONAL } from '@/ui/core/constants/editions'
import type { IconName } from '@/ui/core/icons/drawings'
import { isCompanyDataEditor, isCompanyManager } from '@/ui/core/utils/roles'

interface Shown {
  /**
   * In the trees below, top entries carry an icon and the children of a group have none, so
   * whatever draws an entry must cope without one.
   */
  icon?: IconName
  label: string
  /** Whether the user sees the entry; everybody does, when absent. */
  shownTo?: () => boolean
  /** Whether the user may open the page. All others see the entry, but are refused. */
  right?: () => boolean
}

export interface MenuLeaf extends Shown {
  url: string
}

export interface MenuGroup extends Shown {
  /**
   * A group has no address, so this is its key. It is unique only within one tree:
   * `biddingProcess` stands in both workbench menus.
   */
  name: string
  children: MenuLeaf[]
}

/**
 * No field tags the two kinds; testing for `children` or `url` narrows the type. Children are
 * leaves, so a tree is at most two levels deep.
 */
export type MenuEntry = MenuLeaf | MenuGroup

/**
 * Some shortcuts lead out of `/workbench`, such as `/collection`, so an entry's menu can't be told
 * from the start of its address.
 */
const entMenuList: MenuEntry[] = [
  { icon: 'staging-index', label: '工作台首页', url: '/workbench/home' },
  { icon: 'staging-process', label: '投标项目', name: 'biddingProcess', children: [
    { label: '已收集的招标项目', url: '/workbench/bidding-project/collected' },
    { label: '项目分析', url: '/workbench/bidding-project/analysis' },
    { label: '成本测算阶段', url: '/workbench/bidding-project/cost-estimation' },
    { label: '投标决策阶段', url: '/workbench/bidding-project/bid-decisions' },
    { label: '编辑标书阶段', url: '/workbench/bidding-project/edit-bid-documents' },
    { label: '标书审核阶段', url: '/workbench/bidding-project/bid-review' },
    { label: '递交标书阶段', url: '/workbench/bidding-project/submit-bids' },
    { label: '开标阶段', url: '/workbench/bidding-project/bid-open' },
  ] },
  { icon: 'staging-task', label: '我的任务', url: '/workbench/my-task' },
  { icon: 'staging-enter', label: '快捷入口', name: 'quickEntrance', children: [
    { label: '招标项目库', url: '/national-bid/index' },
    { label: '收标机器人', url: '/national-bid/collect-robot' },
    { label: '我的收藏', url: '/collection' },
    { label: '我的足迹', url: '/footprint' },
    { label: '企业资料', url: '/workbench/enterprise-info', shownTo: isCompanyDataEditor },
    { label: '投标小组', url: '/workbench/bidGroup' },
    { label: '已归档项目', url: '/workbench/archivedProjects' },
    { label: '流程管理', url: '/workbench/flow-manage' },
  ] },
]

const personMenuList: MenuEntry[] = [
  { icon: 'staging-index', label: '工作台首页', url: '/person-workbench/home' },
  { icon: 'staging-process', label: '投标项目', name: 'biddingProcess', children: [
    { label: '全部项目', url: '/person-workbench/allBidProjects' },
    { label: '已收集的招标项目', url: '/person-workbench/collected' },
    { label: '编辑标书阶段', url: '/person-workbench/editBidDoc' },
  ] },
  { icon: 'staging-task', label: '我的任务', url: '/person-workbench/myTask' },
]

/**
 * For the join approvals `right` stands on the group and not on its leaves: whoever checks a leaf
 * alone finds no restriction there.
 */
export const temaMenuList: MenuEntry[] = [
  { icon: 'org-structure', label: '组织架构', name: 'organizationalStructure', children: [
    { label: '成员列表', url: '/team/org/employee' },
    { label: '部门列表', url: '/team/org/dept' },
  ] },
  { icon: 'role-management', label: '角色管理', name: 'roleManagement', children: [
    { label: '企业角色', url: '/team/roles-permissions/achieve' },
    { label: '工作台角色', url: '/team/roles-permissions/workbenchRole' },
  ] },
  { icon: 'joining-approval', label: '成员加入审批', name: 'memberManagement', right: isCompanyManager, children: [
    { label: '等待审批', url: '/team/member-joining-approval/waitingApproval' },
    { label: '已加入团队', url: '/team/member-joining-approval/joiningTeam' },
  ] },
  { icon: 'team-manage', label: '团队设置', url: '/team/setting', right: isCompanyManager },
  { icon: 'operation-log', label: '操作日志', url: '/team/operationLog' },
]

export const curMenuList: Record<Edition, MenuEntry[]> = {
  [VERSION_PERSONAL]: personMenuList,
  [VERSION_ENT]: entMenuList,
}

/** Under the menu of the workbench, always in reach. */
export const quickEntranceList: Record<Edition, Required<Omit<MenuLeaf, 'shownTo' | 'right'>>[]> = {
  [VERSION_PERSONAL]: [
    { icon: 'info-bid-companies', label: '投标企业资料', url: '/person-workbench/person/ent-info-list' },
    { icon: 'archived-projects', label: '已归档项目', url: '/person-workbench/archived' },
    { icon: 'delete', label: '回收站', url: '/person-workbench/recycleBin' },
  ],
  [VERSION_ENT]: [{ icon: 'delete', label: '回收站', url: '/workbench/recycle-bin' }],
}
