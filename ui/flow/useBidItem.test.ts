// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import dayjs from 'dayjs'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { defineComponent, nextTick } from 'vue'
import type { BidNotice } from '@/contract/tenders/notices'
import { useUserStore } from '@/ui/core/stores/user'
import { useBidItem } from './useBidItem'
import { useTakenNotices } from './useTakenNotices'

// An empty module is enough, since no test here calls `toBidDetail`, which alone needs the router.
vi.mock('@/ui/core/router/router', () => ({}))
// This must come before `useUserStore`, which needs an active Pinia.
setActivePinia(createPinia())
const user = useUserStore()
user.$patch({ token: 'in', userInfo: { userId: 1 }, enterpriseInfo: { entId: 1 } })

const Card = defineComponent({
  props: { info: { type: Object as () => BidNotice, required: true } },
  // Passing `props` whole keeps the results reactive, which the `setProps` step below relies on.
  setup(props) {
    const { hasBidInst, isClosedYet } = useBidItem(props)
    return () => `${isClosedYet.value ? 'closed' : 'open'} ${hasBidInst.value ? 'taken' : 'free'}`
  },
})
const notice = (fields: object) => ({ projSecId: 7, projName: '桥梁', hasBidInst: false, ...fields }) as BidNotice

// Only full minutes count: 30 seconds are 0 minutes and so closed, 90 seconds are 1 and so open.
// Without a valid date the difference is NaN, which also means closed.
it.each([
  { left: 30, state: 'closed' },
  { left: 90, state: 'open' },
  { left: undefined, state: 'closed' },
  { left: NaN, state: 'closed' },
])('treats a notice as $state with $left seconds left to apply', ({ left, state }) => {
  // `left &&` hands undefined and NaN on as they are, so both reach the card as deadlines.
  const bidApplyTimeEnd = left && dayjs().add(left, 'second').format('YYYY-MM-DD HH:mm:ss')
  expect(mount(Card, { props: { info: notice({ bidApplyTimeEnd }) } }).text()).toBe(`${state} free`)
})

it('knows whether the current company has started or ended a bid on the notice since it was loaded', async () => {
  const card = mount(Card, { props: { info: notice({}) } })
  const { remember } = useTakenNotices()
  // The card renders again only after a tick.
  const after = async (act: () => unknown) => {
    await act()
    await nextTick()
    return card.text()
  }
  // The steps build on each other. An id matches as text or number, a newly loaded notice
  // overrides what was remembered before, and what one company remembered doesn't apply to the
  // next. The missing deadline keeps the card closed throughout.
  expect([
    await after(() => remember(true, '7')),
    await after(() => remember(false, 8, 7)),
    await after(() => card.setProps({ info: notice({ hasBidInst: true }) })),
    await after(() => remember(false, 7)),
    await after(() => user.enterpriseInfo = { entId: 2 }),
  ]).toEqual(['closed taken', 'closed free', 'closed taken', 'closed free', 'closed taken'])
})
