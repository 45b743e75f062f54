import { throttleFilter, until, useIdle, useTimeoutPoll } from '@vueuse/core'
import { computed, onScopeDispose, watch } from 'vue'
import type { CompanyBinding } from '@/contract/companies/companies'
import { getEnterpriseListQuietly } from '@/ui/core/api/account'
import { choiceEnterprise } from '@/ui/core/api/companies/own'
import { VERSION_ENT } from '@/ui/core/constants/editions'
import { away } from '@/ui/core/page'
import { isUnanswered } from '@/ui/core/request/errors'
import { useRouter } from '@/ui/core/router/router'
import { useGraphicalStore } from '@/ui/core/stores/graphical'
import { useUserStore } from '@/ui/core/stores/user'
import { escapeMarkup } from '@/ui/core/utils/texts'
import { veil } from '@/ui/core/utils/veil'
import { standing, WorkConfirm } from '@/ui/kit/dialogs/WorkConfirm'
import { useLatest } from '@/ui/kit/useLatest'
import { useTagOperate } from '../useTagOperate'
import { useComeback } from './useComeback'

/** Pages that ask for the user's companies themselves, and show nothing else of a company. */
const unconcerned = ['/desktop', '/enterprise/index']

/** Milliseconds without a movement, after which the page on display is brought up to date, for when its user comes back. */
const OVERTAKEN = 5 * 60_000

/**
 * Notices, with each page and at a return to the computer, that the user has changed to another company elsewhere, and asks
 * whether to go back to the former one or on in the new one. `reload` gets the paths of pages that may show data of the
 * new one. Whoever loads the page on display anew calls the returned function, which adds that page to them. Once the
 * company is known to be the same, the page on display is brought up to date, if possible while nobody is there, so that
 * nothing changes under a user's hand.
 */
export function useCompanyChange(reload: (paths: Set<string>) => void): () => void {
  const user = useUserStore()
  const router = useRouter()
  const graphical = useGraphicalStore()
  const { views, otherRemove } = useTagOperate()
  /** The company to ask about. On the lock screen nobody can answer, and in the personal edition there is nothing to decide. */
  const next = computed(() => graphical.lockStatus || user.belongVersion !== VERSION_ENT ? undefined : user.changedTo)
  const latest = useLatest()
  let withdraw = () => {}
  /** Pages that were on display since the service was last known to work for this company. */
  let doubtful = new Set<string>()
  /** Whether the service is to be asked again: a computer wakes up before its network. */
  let unanswered = false
  /** Whether the page on display may lack what others have done since it was loaded. */
  let isOvertaken = false
  /** When the user last moved, or the service last answered while nobody was there. */
  let upTo = Date.now()
  const { handRests, bringUpToDate } = useComeback()
  const doubt = () => void doubtful.add(router.currentRoute.value.path)

  onScopeDispose(router.afterEach(({ path }, from, failure) => {
    // The page hasn't opened: another one was opened meanwhile, or the user has decided to stay.
    if (failure) return
    // A page that is newly shown brings itself up to date.
    if (path !== from.path) isOvertaken = false
    doubt()
    if (!unconcerned.includes(path)) void learn()
  }))

  // The first movement after a pause asks the service which company it works for, so that the answer comes before a click. The clock tells how long the pause was,
  // since no timer runs while the computer sleeps.
  const { lastActive } = useIdle(undefined, { eventFilter: throttleFilter(1000) })
  watch(lastActive, (now, before) => {
    away.value = false
    void learnAfter(now - before >= 60_000, now)
    upTo = now
  })
  useTimeoutPoll(() => {
    const now = Date.now()
    away.value ||= now - lastActive.value >= OVERTAKEN
    return learnAfter(now - upTo >= OVERTAKEN, now)
  }, 10_000)

  async function learnAfter(isPause: boolean, now: number) {
    // During the pause no page has loaded anything for another company, unless the user had left with the question open.
    if (isPause && !user.changedTo) doubtful.clear()
    isOvertaken ||= now - upTo >= OVERTAKEN
    if (isPause || unanswered) await learn()
  }

  async function learn() {
    // Nothing is asked now: the next page after unlocking or signing in does that.
    if (graphical.lockStatus || !user.isLogin) return
    unanswered = false
    const isCurrent = await user.isCompanyCurrent(getEnterpriseListQuietly).catch(failure => void (unanswered = isUnanswered(failure)))
    if (isCurrent) doubtful = new Set([router.currentRoute.value.path])
    if (!unanswered) upTo = Date.now()
    if (isCurrent === undefined) return
    // The page isn't loaded anew now, since it would show another company's data. If the user returns to the former company, everything is loaded anyway.
    if (!isCurrent && user.belongVersion === VERSION_ENT) isOvertaken = false
    if (isOvertaken) await handRests()
    // Another page may have come meanwhile.
    if (!isOvertaken) return
    isOvertaken = false
    bringUpToDate()
  }

  /** Whether the user still belongs to the company that the open pages are for. */
  const isStillMember = () => [...user.enterpriseList, user.uncertified].some(each => each?.entId === user.enterpriseInfo.entId)

  watch([() => next.value?.entId, isStillMember], () => void ask(), { immediate: true })

  async function ask() {
    // One question at a time, and the newest.
    withdraw()
    if (!await latest(until(standing).toBe(0).then(() => true))) return
    const company = next.value
    if (!company) return
    const isMember = isStillMember()
    // A user who is no longer in the former company, and has no page of it open, needn't be asked.
    if (!isMember && views.value.every(({ path }) => path === '/desktop')) return void settle(company, false)
    const [former, now] = [user.enterpriseInfo, company].map(({ enterpriseName }) => `“${escapeMarkup(enterpriseName ?? '')}”`)
    withdraw = WorkConfirm({
      title: '当前企业已切换',
      type: 'warning',
      message: isMember
        ? `您的账号已切换至${now}。<br><br>返回${former}，已打开的页面和正在编辑的内容将保留；进入${now}，这些页面将关闭，请确保内容已妥善保存。`
        : `您已不在${former}中，账号已切换至${now}。已打开的页面将关闭。`,
      confirmButtonText: isMember ? '返回原企业' : '我知道了',
      cancelButtonText: '进入新企业',
      showCancelButton: isMember,
      showClose: false,
      closeOnPressEscape: false,
      // An Enter that is typed just then was meant for something else.
      autofocus: false,
      callback(action) {
        if (next.value?.entId !== company.entId) return
        // The question was closed with the page that it stood over.
        if (action === 'close') void ask()
        else void settle(company, isMember && action === 'confirm')
      },
    })
  }

  async function settle(company: CompanyBinding, back: boolean) {
    const lift = veil()
    if (back) await choiceEnterprise(user.enterpriseInfo.entId).catch(() => undefined)
    // The service is asked which company it works for now, since an answer may have been lost, or somebody else may have been faster.
    await user.getEnterpriseInfo(back ? undefined : company).catch(() => undefined)
    lift()
    if (!user.isLogin) return
    if (user.changedTo) return ask()
    if (back) return reload(doubtful)
    otherRemove('/desktop')
    await router.replace('/desktop')
  }

  return doubt
}
