import { computed, onScopeDispose, watch } from 'vue'
import type { CompanyBinding } from '@/contract/companies/companies'
import { getEnterpriseListQuietly } from '@/ui/core/api/account'
import { choiceEnterprise } from '@/ui/core/api/companies/own'
import { VERSION_ENT } from '@/ui/core/constants/editions'
import { useRouter } from '@/ui/core/router/router'
import { useGraphicalStore } from '@/ui/core/stores/graphical'
import { useUserStore } from '@/ui/core/stores/user'
import { escapeMarkup } from '@/ui/core/utils/texts'
import { veil } from '@/ui/core/utils/veil'
import { WorkConfirm } from '@/ui/kit/dialogs/WorkConfirm'
import { useTagOperate } from '../useTagOperate'

/**
 * Notices with each page that its user has changed the company elsewhere, and asks whether to go back to the former one
 * or on in the new one. `reload` is for pages that the service may have answered for the new one.
 */
export function useCompanyChange(reload: () => void): void {
  const user = useUserStore()
  const router = useRouter()
  const graphical = useGraphicalStore()
  const { views, otherRemove } = useTagOperate()
  /** Nobody decides it under a lock, and in the personal edition there is nothing to decide. */
  const next = computed(() => graphical.lockStatus || user.belongVersion !== VERSION_ENT ? undefined : user.changedTo)
  let withdraw = () => {}

  // Without an answer the next page asks again.
  onScopeDispose(router.afterEach(() => {
    if (user.enterpriseInfo.entId) user.learnCompany(getEnterpriseListQuietly).catch(() => undefined)
  }))

  watch(() => next.value?.entId, () => {
    withdraw()
    ask()
  }, { immediate: true })

  function ask() {
    const company = next.value
    if (!company) return
    const { entId, enterpriseName } = user.enterpriseInfo
    const isMember = [...user.enterpriseList, user.uncertified].some(each => each?.entId === entId)
    // Who has just left the former company holds nothing of it.
    if (!isMember && views.value.every(({ path }) => path === '/desktop')) return void settle(company, false)
    const [former, now] = [enterpriseName, company.enterpriseName].map(name => `“${escapeMarkup(name ?? '')}”`)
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
      callback(action) {
        if (next.value?.entId !== company.entId) return
        // It went with the page that it stood over.
        if (action === 'close') ask()
        else void settle(company, isMember && action === 'confirm')
      },
    })
  }

  async function settle(company: CompanyBinding, back: boolean) {
    const lift = veil()
    if (back) await choiceEnterprise(user.enterpriseInfo.entId).catch(() => undefined)
    // The service tells what has come of it, also where only an answer was lost, or somebody was faster.
    await user.getEnterpriseInfo(back ? undefined : company).catch(() => undefined)
    lift()
    if (!user.isLogin) return
    if (user.changedTo) return ask()
    if (back) return reload()
    otherRemove('/desktop')
    await router.replace('/desktop')
  }
}
