// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import dayjs from 'dayjs'
import { expect, it, vi } from 'vitest'
import { defineComponent, h, KeepAlive, nextTick, ref } from 'vue'
import type { BidNotice } from '@/contract/tenders/notices'
import { assignBid, useBidItem } from './useBidItem'

const { summary } = vi.hoisted(() => ({ summary: vi.fn() }))
vi.mock('@/ui/core/router/router', () => ({}))
vi.mock('@/ui/core/api/tenders', () => ({ getBidDetailSimplify: summary }))

const Card = defineComponent({
  props: { info: { type: Object as () => BidNotice, required: true } },
  setup(props) {
    const { hasBidInst, isClosedYet } = useBidItem(props)
    return () => `${isClosedYet.value ? 'closed' : 'open'} ${hasBidInst.value ? 'taken' : 'free'}`
  },
})
const notice = (fields: object) => ({ projSecId: 7, projName: '桥梁', hasBidInst: false, ...fields }) as BidNotice

it.each([
  { left: 30, state: 'closed' },
  { left: 90, state: 'open' },
  { left: undefined, state: 'closed' },
  { left: NaN, state: 'closed' },
])('is $state with $left seconds left', ({ left, state }) => {
  const bidApplyTimeEnd = left && dayjs().add(left, 'second').format('YYYY-MM-DD HH:mm:ss')
  expect(mount(Card, { props: { info: notice({ bidApplyTimeEnd }) } }).text()).toBe(`${state} free`)
})

it('learns that its project was assigned when its page comes back', async () => {
  const shown = ref(true)
  const page = mount(() => h(KeepAlive, () => shown.value ? h(Card, { info: notice({}) }) : undefined))
  shown.value = false
  await nextTick()
  assignBid.value = '7'
  summary.mockResolvedValue({ code: 0, data: { hasBidInst: true } })
  shown.value = true
  await vi.waitFor(() => expect(page.text()).toBe('closed taken'))
})
