import { getRecycledList } from '@/ui/core/api/personal/lists'
import { tabsOf, tenderColumns } from '@/ui/workbench/defineProjectList'
import { definePersonalList, viewProject } from './definePersonalList'

/** Projects that were deleted before the work on them began, or terminated during it. */
export default definePersonalList({
  title: '回收站',
  request: getRecycledList,
  tabs: tabsOf('已收集的招标项目', '已终止的项目'),
  search: ['projName', 'bidApplyTime', 'bidOpenTime', 'deleteTime', 'cityCode', 'projCode', 'ownerName'],
  columns: [
    'projName', 'projCode', 'bidApplyTimeEnd', 'bidOpenTime', 'secBudget', 'qualification', 'projSourceName', ...tenderColumns,
    { key: 'query', tabs: [2] },
  ],
  buttons: (_, tab) => tab === 2 ? [viewProject] : [],
})
