import { getRecycleList } from '@/ui/core/api/bid-flow/lists'
import { defineProjectList, tenderColumns } from '../defineProjectList'
import { viewButton } from '../project-buttons'

const view = viewButton('/workbench/recycle-project-details?resource=recycle')

/** Projects that were deleted before their bid flow began, or terminated during it. */
export default defineProjectList(() => ({
  title: '回收站',
  tip: '已进入回收站的项目文件将会保留180天',
  request: async (question) => {
    const reply = await getRecycleList(question)
    // After an answer without counts, the tabs show none, instead of the former ones.
    return { ...reply, data: { ...reply.data, tabsTotal: reply.data?.tabsTotal ?? [] } }
  },
  tabs: [{ value: 0, label: '已收集的招标项目', num: -1 }, { value: 1, label: '已终止的项目', num: -1 }],
  search: ['projName', 'bidApplyTime', 'cityCode', 'projCode', 'ownerName', 'deleteTime', 'bidOpenTime'],
  columns: [
    'projName', 'projCode', 'bidApplyTimeEnd', 'bareBudget', 'bidOpenTime', 'qualification', 'createByRealName', 'projSourceName',
    ...tenderColumns, { key: 'query', tabs: [1] },
  ],
  buttons: (_, tab) => tab === 1 ? [view] : [],
}))
