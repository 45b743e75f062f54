/*
 * Defines a project list with two tabs and its own choice of search fields and columns. Each row
 * gets the plain view button, whatever the row or tab.
 */
import { getDecryptProjectList } from '@/ui/core/api/bid-flow/lists'
import { defineProjectList, tabsOf, tenderColumns } from '../defineProjectList'
import { viewButton } from '../project-buttons'

export default defineProjectList(() => ({
  title: '解密项目',
  tip: '解密项目展示24小时内将要开标的项目',
  request: getDecryptProjectList,
  tabs: tabsOf('即将开标', '已结束'),
  search: ['projName', 'optUserId', 'headUserId', 'userGroupId', 'ownerName'],
  columns: ['projName', 'projCode', 'bidOpenTime', 'stepOptUser', 'headUser', 'userGroupName', 'secBudget', ...tenderColumns, 'query'],
  buttons: () => [viewButton()],
}))
