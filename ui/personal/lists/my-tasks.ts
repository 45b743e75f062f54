/*
 * Lists the user's tasks in two tabs. The single button of a row comes from `taskButton`: it views
 * if `canHandle` is false, and edits if that is true or absent.
 */
import { getMyTaskList } from '@/ui/core/api/personal/lists'
import { tabsOf, tenderColumns } from '@/ui/workbench/defineProjectList'
import { definePersonalList, taskButton } from './definePersonalList'

export default definePersonalList({
  title: '我的任务',
  request: getMyTaskList,
  tabs: tabsOf('未完成', '已完成'),
  search: ['projName', 'enterpriseAlias', 'bidOpenTime', 'projCode'],
  columns: ['projName', 'projCode', 'enterpriseAlias', 'bidOpenTime', 'secBudget', ...tenderColumns, 'query'],
  buttons: row => [taskButton(row)],
})
