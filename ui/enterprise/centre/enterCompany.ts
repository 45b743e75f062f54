import { isAxiosError } from 'axios'
import type { CompanyBinding } from '@/contract/companies/companies'
import { choiceEnterprise } from '@/ui/core/api/companies/own'
import { dataOf } from '@/ui/core/request/request'
import { useRouter } from '@/ui/core/router/router'
import { readLocal, writeLocal } from '@/ui/core/storage/local'
import { useUserStore } from '@/ui/core/stores/user'
import { escapeMarkup } from '@/ui/core/utils/texts'
import { veil } from '@/ui/core/utils/veil'
import { useTagOperate } from '@/ui/frame/useTagOperate'
import { WorkConfirm } from '@/ui/kit/dialogs/WorkConfirm'

const LAST = 'CUR_ENTERPRISE'

/** Makes this the company that the user works for. If they last worked for another one, it asks first, and then closes all other tabs. */
export function enterCompany(company: CompanyBinding): void {
  const last = readLocal<CompanyBinding>(LAST)
  if (!last || last.entId === company.entId) return void enter(company)
  WorkConfirm({
    title: '温馨提示',
    type: 'warning',
    message: `请确保您已打开的页面和工作台文档等已经被妥善保存。刷新后，已打开的页面不再保留。<br><br>检测到您上一次进入的企业是“${escapeMarkup(last.enterpriseName)}”，请注意!进入不同企业制作同一份标书可能会有围标串标风险!`,
    confirmButtonText: '我知道了',
    callback: (action) => {
      if (action !== 'confirm') return
      useTagOperate().otherRemove('/enterprise/index')
      void enter(company)
    },
  })
}

async function enter(company: CompanyBinding) {
  const lift = veil()
  try {
    await makeCurrent(company)
    await useRouter().push({ path: '/enterprise/manage', query: { id: company.entId } })
  } catch {
    // The request layer has told the user of the failure.
  } finally {
    lift()
  }
}

export async function makeCurrent(company: CompanyBinding): Promise<void> {
  const user = useUserStore()
  try {
    dataOf(await choiceEnterprise(company.entId))
  } catch (failure) {
    // If no answer came, the service may have changed to the company all the same.
    if (isAxiosError(failure)) await user.getEnterpriseInfo(company)
    throw failure
  }
  // From here on the service works for this company, so the client has to as well, even if something else fails.
  user.setEnterpriseInfo(company)
  writeLocal(LAST, company)
  // If this fails, the next page asks for the role again.
  await user.getUserRoleInfo().catch(() => undefined)
}
