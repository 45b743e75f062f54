/*
 * Defines the project list of the review step. Only managers get a work button, on tab 1 and if
 * `canHandle` is set.
 */
import { getDocAuditList } from '@/ui/core/api/bid-flow/review'
import { BID_FLOW } from '@/ui/core/constants/bid-flow'
import { isBidManager } from '@/ui/core/utils/roles'
import { defineStageList } from './defineStageList'
import { review } from './documents'

export default defineStageList(() => ({
  title: '标书审核阶段',
  request: getDocAuditList,
  currentNodeCode: BID_FLOW.BID_REVIEW,
  tabs: ['待审核', '审核不通过', '已完成'],
  work: ({ canHandle }, tab) => canHandle && isBidManager() && tab === 1 && review,
}))
