import type { Certification } from '@/contract/companies/certification'
import { escapeMarkup } from '@/ui/core/utils/texts'
import { WorkConfirm } from '@/ui/kit/dialogs/WorkConfirm'

/** Says why a certification was refused, if it was. */
export function tellOfRefusal({ auditStepStatus, authFailReason = '' }: Partial<Certification>): void {
  // From 2 on, every status means a refusal.
  if (Number(auditStepStatus ?? 0) < 2) return
  WorkConfirm({
    title: '审核失败',
    type: 'error',
    iconColor: '#FF2608',
    message: `非常抱歉，您的申请审核未通过。<br>${escapeMarkup(authFailReason).replaceAll('\n', '<br>')}`,
    showCancelButton: false,
    confirmButtonText: '我知道了',
  })
}
