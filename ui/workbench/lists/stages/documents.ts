/*
 * Defines the project list of the step in which bid documents are written. Managers judge the
 * documents on tab 3, other users edit them on tab 1.
 */
import { getDocBuildList } from '@/ui/core/api/bid-flow/documents'
import { BID_FLOW } from '@/ui/core/constants/bid-flow'
import { isBidManager } from '@/ui/core/utils/roles'
import type { ProjectButton } from '../../project-buttons'
import { defineStageList } from './defineStageList'

const edit: ProjectButton = { label: '进入编辑', path: '/workbench/page/edit-bidding-documents-page', check: 'block' }
/**
 * The list in `review.ts` offers this button too, so a change here shows in both.
 */
export const review: ProjectButton = { label: '进入审核', path: '/workbench/page/enter-bid-review-page', check: 'block' }

export default defineStageList(() => ({
  title: '编辑标书阶段',
  request: getDocBuildList,
  currentNodeCode: BID_FLOW.EDIT_BIDDING_DOCUMENTS,
  tabs: ['待编辑', '已完成', '待审核', '审核不通过'],
  work: ({ canHandle }, tab) => canHandle && (isBidManager() ? tab === 3 && review : tab === 1 && edit),
}))
