import { getBidList, removeBidList } from '@/ui/core/api/personal/starting'
import { tenderColumns } from '@/ui/workbench/defineProjectList'
import { useCreate } from '../useCreate'
import { definePersonalList, isFromLibrary } from './definePersonalList'

/** Projects that the user has taken from tender notices or entered by hand, and for which no company is chosen yet. */
export default definePersonalList({
  title: '已收集的招标项目',
  request: getBidList,
  listType: 1,
  search: ['projName', 'bidApplyTime', 'cityCode', 'projCode', 'ownerName'],
  columns: ['select', 'projName', 'projCode', 'bidApplyTimeEnd', 'bidOpenTime', 'secBudget', 'qualification', 'projSourceName', ...tenderColumns, 'matchingDegree', 'query'],
  hasNotice: isFromLibrary,
  buttons: ({ instId, projCode, currentNodeCode, currentNodeIndex }) => [{
    label: '开始制标',
    check: 'ask',
    act: () => void useCreate().startWizard({ instId, projCode }, { type: 'edit', pageCode: currentNodeCode ?? currentNodeIndex ?? 0 }),
  }],
  deletion: { request: removeBidList },
})
