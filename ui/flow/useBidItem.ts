import dayjs from 'dayjs'
import { ElMessage } from 'element-plus/es/components/message/index.mjs'
import { computed, onActivated, ref, useTemplateRef, watch } from 'vue'
import type { Id } from '@/contract/envelope'
import type { BidNotice } from '@/contract/tenders/notices'
import { getBidDetailSimplify } from '@/ui/core/api/tenders'
import { now } from '@/ui/core/now'
import { dataOf } from '@/ui/core/request/request'
import { useRouter } from '@/ui/core/router/router'

/** The section last handed to the assign screen: whoever shows it looks again when their page comes back. */
export const assignBid = ref<Id>()

/**
 * What a card, a row or a title knows of its notice: whether bid work on it can start, or has started.
 * The caller holds an `LhStartBidFlow` under the ref "startDialog".
 */
export function useBidItem(props: { readonly info: BidNotice }) {
  const startDialog = useTemplateRef<{ init: (notice: BidNotice) => Promise<void> }>('startDialog')
  const checking = ref(false)
  const hasBidInst = ref(false)
  const changeBidStatus = () => { hasBidInst.value = true }

  watch(() => props.info, ({ projName, hasBidInst: taken }) => {
    if (projName) hasBidInst.value = taken
  }, { immediate: true })

  const isClosedYet = computed(() => !(dayjs(props.info.bidApplyTimeEnd ?? '').diff(now(), 'minute') > 0))

  async function addBidMake() {
    if (checking.value) return
    checking.value = true
    await startDialog.value?.init(props.info)
    checking.value = false
  }

  onActivated(async () => {
    const { info } = props
    if (assignBid.value === undefined || String(assignBid.value) !== String(info.projSecId)) return
    // The request layer tells of a failure.
    const summary = await getBidDetailSimplify(info.projSecId).then(dataOf).catch(() => undefined)
    if (summary?.hasBidInst && info === props.info) changeBidStatus()
  })

  return {
    checking, hasBidInst, isClosedYet, addBidMake, changeBidStatus,
    joinedFlow: () => void ElMessage.warning('该项目已加入制标列表'),
  }
}

export function toBidDetail({ bsiStepStatus, projSecId, noticeId }: BidNotice): void {
  if (bsiStepStatus === 2) ElMessage.warning('该项目已下架')
  else void useRouter().push({ path: '/national-bid/bid-detail', query: { id: String(projSecId), noticeId: String(noticeId) } })
}
