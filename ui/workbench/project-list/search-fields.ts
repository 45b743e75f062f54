import { getGroupList, getLeaderList } from '@/ui/core/api/bid-flow/lists'
import { selectUserList } from '@/ui/core/api/companies/departments'
import { cityField } from '@/ui/kit/controls/entries'
import type { SearchField } from '@/ui/kit/search/fields'
import type { ProjectQuestion } from '../defineProjectList'

export type ProjectSearch = keyof typeof catalogue

type Search = SearchField<keyof ProjectQuestion>
type Time = 'bidApplyTime' | 'bidOpenTime' | 'projCreateTime' | 'stepOpenBidFinishTime' | 'deleteTime'

/** A range of time, whose two ends are sent under keys of their own. */
const range = (name: Time, label: string, labelWidth?: string): Search =>
  ({ type: 'datetimerange', label, startProp: `${name}Gte`, endProp: `${name}Lte`, labelWidth })

/** Some services know the executor by one key, some by the other. */
const executor = (prop: 'opUserId' | 'optUserId'): Search => ({
  type: 'long-select', prop, label: '执行人', attrs: { filterable: true },
  request: () => selectUserList(), requestDataKey: 'data.list', props: { value: 'id', label: 'label' },
})

/** All search fields that lists of bid projects offer. */
const catalogue = {
  projName: { prop: 'projName', label: '招标项目' },
  projCode: { prop: 'projCode', label: '招标编号' },
  ownerName: { prop: 'ownerName', label: '招标单位' },
  /** The data folder of a personal project. */
  enterpriseAlias: { prop: 'enterpriseAlias', label: '投标企业资料', labelWidth: '7em' },
  cityCode: { prop: 'cityCode', label: '发布城市', ...cityField() },
  createByRealName: { prop: 'createByRealName', label: '项目创建人', labelWidth: '6em' },
  bidApplyTime: range('bidApplyTime', '报名截止时间', '7em'),
  bidOpenTime: range('bidOpenTime', '开标时间'),
  /** The bid opening for lists of tasks, whose service takes both ends as one list. */
  taskOpenTime: { type: 'datetimerange', prop: 'bidOpenTime', label: '开标时间' },
  projCreateTime: range('projCreateTime', '项目创建时间', '7em'),
  stepOpenBidFinishTime: range('stepOpenBidFinishTime', '项目完成时间', '8em'),
  deleteTime: range('deleteTime', '删除时间'),
  opUserId: executor('opUserId'),
  optUserId: executor('optUserId'),
  headUserId: {
    type: 'select', prop: 'headUserId', label: '项目负责人', labelWidth: '6em',
    request: () => getLeaderList(), requestDataKey: 'data', props: { value: 'userId', label: 'realName' },
  },
  userGroupId: {
    type: 'select', prop: 'userGroupId', label: '投标小组',
    request: () => getGroupList(), requestDataKey: 'data', props: { value: 'groupId', label: 'groupName' },
  },
  currentNodeCode: {
    type: 'select', prop: 'currentNodeCode', label: '投标流程',
    options: [
      { value: 10, label: '项目分析' },
      { value: 20, label: '成本测算' },
      { value: 40, label: '投标决策' },
      { value: 50, label: '编辑标书' },
      { value: 60, label: '标书审核' },
      { value: 70, label: '标书递交' },
      { value: 80, label: '开标' },
    ],
  },
} satisfies Record<string, Search>

export const searchFieldsOf = (names: ProjectSearch[]): Search[] => names.map(name => catalogue[name])
