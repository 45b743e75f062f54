/*
 * Defines the list of projects whose bid documents are in work, split into two tabs that
 * `definePersonalList` remembers.
 */
import { getDocBuildList } from '@/ui/core/api/personal/documents'
import { tabsOf, tenderColumns } from '@/ui/workbench/defineProjectList'
import { definePersonalList, editDocuments, viewProject } from './definePersonalList'

export default definePersonalList({
  title: '编辑标书阶段',
  request: getDocBuildList,
  currentNodeCode: 50,
  tabs: tabsOf('待编辑', '已完成'),
  search: ['projName', 'enterpriseAlias', 'bidOpenTime', 'cityCode', 'projCode', 'ownerName'],
  columns: [
    'projName', 'projCode', 'stepName', 'stepStatus', 'enterpriseAlias', 'bidOpenTime', 'secBudget', ...tenderColumns,
    { key: 'query', attrs: { width: 192 } },
  ],
  // Neither the row nor the tab is looked at, so finished documents can be opened for editing,
  // too.
  buttons: () => [viewProject, editDocuments],
})
