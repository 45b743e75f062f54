/*
 * Defines the project list of the bid opening step. Managers archive projects on tab 3 straight
 * from the row, while other users open a page to record the result on tab 2.
 */
import { ElMessage } from 'element-plus/es/components/message/index.mjs'
import { reactive } from 'vue'
import type { Id } from '@/contract/envelope'
import { getOpenBidList } from '@/ui/core/api/bid-flow/opening'
import { saveArchived } from '@/ui/core/api/bid-flow/project'
import { BID_FLOW } from '@/ui/core/constants/bid-flow'
import { succeeded } from '@/ui/core/request/request'
import { isBidManager } from '@/ui/core/utils/roles'
import type { ProjectButton } from '../../project-buttons'
import { defineStageList } from './defineStageList'

const record: ProjectButton = { label: '记录开标结果', path: '/workbench/page/record-open-bid-page', type: 'edit' }

export default defineStageList(() => {
  // Holds one id per running request, so several rows can be busy independently.
  const archiving = reactive(new Set<Id>())

  async function archive(instId: Id): Promise<void> {
    archiving.add(instId)
    // A rejected request becomes false, so the id still leaves the set and no success is
    // announced.
    const done = await saveArchived({ instId }).then(succeeded).catch(() => false)
    archiving.delete(instId)
    if (done) ElMessage.success('归档成功')
  }

  return {
    title: '开标阶段',
    request: getOpenBidList,
    currentNodeCode: BID_FLOW.BID_OPENING,
    tabs: ['待开标', '已开标', '中标', '未中标'],
    result: { key: 'stepBidWinStatusName', tabs: [4] },
    // `canHandle` counts for `record` alone, not for archiving.
    work: ({ instId, canHandle }, tab) => isBidManager()
      ? tab === 3 && { label: '归档', busy: archiving.has(instId), act: () => archive(instId) }
      : tab === 2 && canHandle && record,
  }
})
