import { getExpirUserList } from '@/ui/core/api/companies/members'
import { usePage } from '@/ui/core/page'
import { dataOf } from '@/ui/core/request/request'
import { WorkConfirm } from '@/ui/kit/dialogs/WorkConfirm'

/** Accounts that nobody has activated are cleared on this day of each month. */
const CLEARING = 15
const DAYS_BEFORE = 3

/** Tells in the days before how many members would go. */
export async function remindOfInactive(day = new Date().getDate()): Promise<void> {
  if (day < CLEARING - DAYS_BEFORE || day >= CLEARING) return
  const { shown } = usePage()
  const inactive = await getExpirUserList({ pageNeedCount: true }).then(dataOf).catch(() => undefined)
  const total = Number(inactive?.total ?? 0)
  if (total > 0 && shown.value) WorkConfirm({ title: '温馨提示', message: `您当前企业有${total}名成员还未激活账号，请尽快通知成员进行激活，系统将在${CLEARING - day}日后自动清理` })
}
