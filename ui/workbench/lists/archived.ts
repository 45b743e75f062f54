/*
 * Defines the list of archived projects. It has no tabs, so the service gets the fixed `listType`
 * 2 in place of a tab's value, and each row offers just the view button.
 */
import { getRecycleList } from '@/ui/core/api/bid-flow/lists'
import { defineProjectList, tenderColumns } from '../defineProjectList'
import { viewButton } from '../project-buttons'

export default defineProjectList(() => ({
  title: '已归档项目',
  request: getRecycleList,
  listType: 2,
  search: ['projName', 'bidOpenTime', 'cityCode', 'optUserId', 'projCode', 'ownerName', 'headUserId', 'userGroupId', 'stepOpenBidFinishTime'],
  columns: [
    { key: 'projName', leadsNowhere: true }, 'projCode', 'stepOpenBidFinishTime', 'bidOpenTime', 'headUser', 'userGroupName', 'bareBudget',
    ...tenderColumns, 'query',
  ],
  buttons: () => [viewButton()],
}))
