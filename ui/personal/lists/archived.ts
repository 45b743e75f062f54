/*
 * Defines the list of archived projects, a single list without tabs. `stepOpenBidFinishTime` is
 * both a search field and a column here, next to the opening time. A row offers viewing but no
 * editing.
 */
import { getArchivedList } from '@/ui/core/api/personal/lists'
import { tenderColumns } from '@/ui/workbench/defineProjectList'
import { definePersonalList, viewProject } from './definePersonalList'

export default definePersonalList({
  title: '已归档项目',
  request: getArchivedList,
  listType: 0,
  search: ['projName', 'enterpriseAlias', 'bidOpenTime', 'cityCode', 'projCode', 'ownerName', 'stepOpenBidFinishTime'],
  columns: ['projName', 'projCode', 'enterpriseAlias', 'stepOpenBidFinishTime', 'bidOpenTime', 'secBudget', ...tenderColumns, 'query'],
  buttons: () => [viewProject],
})
