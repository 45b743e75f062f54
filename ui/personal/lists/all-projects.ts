/*
 * Describes the list of the user's bid projects for `definePersonalList`, which makes it a
 * component and keeps its page and search. It has no tabs. The total in the header comes from the
 * homepage request, not from the list's own answer.
 */
import { h } from 'vue'
import { getAllProjects, getHomepageData } from '@/ui/core/api/personal/lists'
import { tenderColumns } from '@/ui/workbench/defineProjectList'
import YearTotal from '@/ui/workbench/YearTotal.vue'
import { definePersonalList, isFromLibrary, viewProject } from './definePersonalList'

export default definePersonalList({
  title: '全部投标项目',
  header: () => h(YearTotal, { request: getHomepageData, figure: 'totalNum' }),
  request: getAllProjects,
  search: ['projName', 'enterpriseAlias', 'bidOpenTime', 'cityCode', 'projCode', 'ownerName', 'projCreateTime'],
  columns: ['projName', 'projCode', 'enterpriseAlias', 'bidOpenTime', 'secBudget', ...tenderColumns, 'query'],
  hasNotice: isFromLibrary,
  buttons: () => [viewProject],
})
