import { getExpirUserList } from '@/ui/core/api/companies/members'
import { usePage } from '@/ui/core/page'
import { dataOf } from '@/ui/core/request/request'
import { WorkConfirm } from '@/ui/kit/dialogs/WorkConfirm'

/** On this day of each month, the service deletes accounts that were never activated. */
const CLEARING = 15
const DAYS_BEFORE = 3

/** In the days before inactive accounts are deleted, warns how many members that concerns. */
export async function remindOfInactive(day = new Date().getDate()): Promise<void> {
  if (day < CLEARING - DAYS_BEFORE || day >= CLEARING) return
  const { shown } = usePage()
  const inactive = await getExpirUserList({ pageNeedCount: true }).then(dataOf).catch(() => undefined)
  const total = Number(inactive?.total ?? 0)
  if (total > 0 && shown.value) WorkConfirm({ title: '温馨提示', message: `您当前企业有${total}名成员还未激活账号，请尽快通知成员进行激活，系统将在${CLEARING - day}日后自动清理` })
}
