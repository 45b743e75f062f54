/*
 * Derives a notice card's state from its props and opens the notice's page.
 */
import dayjs from 'dayjs'
import { ElMessage } from 'element-plus/es/components/message/index.mjs'
import { computed } from 'vue'
import type { BidNotice } from '@/contract/tenders/notices'
import { now } from '@/ui/core/now'
import { useRouter } from '@/ui/core/router/router'
import { useTakenNotices } from './useTakenNotices'

/** Whether the deadline of a tender notice has passed, and whether a bid on it was started. */
export function useBidItem(props: { readonly info: BidNotice }) {
  const { isTaken } = useTakenNotices()
  // Reading `props.info` inside the computed lets it follow a replaced notice.
  const hasBidInst = computed(() => isTaken(props.info))
  // Written as a negated `> 0` because NaN, from a missing or invalid deadline, fails that
  // comparison and so counts as closed. The last partial minute does, too.
  const isClosedYet = computed(() => !(dayjs(props.info.bidApplyTimeEnd ?? '').diff(now(), 'minute') > 0))
  return { hasBidInst, isClosedYet }
}

export function toBidDetail({ bsiStepStatus, projSecId, noticeId }: BidNotice): void {
  if (bsiStepStatus === 2) ElMessage.warning('该项目已下架')
  else void useRouter().push({ path: '/national-bid/bid-detail', query: { id: String(projSecId), noticeId: String(noticeId) } })
}
