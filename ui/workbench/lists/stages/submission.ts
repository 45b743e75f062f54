/*
 * Defines the project list of the submission step, whose work has two parts: confirming the
 * signature on tab 1, then recording the submission on tab 2.
 */
import type { Id } from '@/contract/envelope'
import { getDocSubmitList } from '@/ui/core/api/bid-flow/submission'
import { BID_FLOW } from '@/ui/core/constants/bid-flow'
import { isBidManager } from '@/ui/core/utils/roles'
import { useStepButton } from '@/ui/flow/useStepButton'
import type { ProjectButton } from '../../project-buttons'
import { defineStageList } from './defineStageList'

const record: ProjectButton = { label: '记录递交结果', path: '/workbench/page/record-submit-res-page', type: 'edit', check: 'block' }

/** The bids that are ready to be signed, and then handed in. */
export default defineStageList(() => {
  const { signing, handleSignature } = useStepButton()
  // Built anew for each row, since `busy` and `act` depend on its `instId`.
  const sign = ({ instId }: { instId: Id }): ProjectButton =>
    ({ label: '已完成签章', check: 'ask', busy: signing.has(instId), act: () => handleSignature(instId) })

  return {
    title: '递交标书阶段',
    request: getDocSubmitList,
    currentNodeCode: BID_FLOW.BID_SUBMISSION,
    tabs: ['待签章', '待递交', '已递交'],
    // Managers get no work button here, and neither does anyone on tab 3.
    work: (row, tab) => row.canHandle && !isBidManager() && (tab === 1 ? sign(row) : tab === 2 && record),
  }
})
