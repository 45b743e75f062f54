/*
 * Defines the list of projects that open soon or have ended, one tab for each. Rows can be viewed
 * only, and a project with `projSource` 2 counts as one without a notice.
 */
import { getDecryptList } from '@/ui/core/api/personal/lists'
import { tabsOf, tenderColumns } from '@/ui/workbench/defineProjectList'
import { definePersonalList, isFromLibrary, viewProject } from './definePersonalList'

export default definePersonalList({
  title: '即将开标项目',
  tip: '当前列表展示24小时内将要开标的项目',
  request: getDecryptList,
  tabs: tabsOf('即将开标', '已结束'),
  search: ['projName', 'enterpriseAlias', 'projCode', 'ownerName'],
  columns: ['projName', 'projCode', 'enterpriseAlias', 'bidOpenTime', 'secBudget', ...tenderColumns, 'query'],
  hasNotice: isFromLibrary,
  buttons: () => [viewProject],
})
