import type { ProjectDocuments } from '@/contract/documents/editing'
import * as company from '@/ui/core/api/bid-flow/documents'
import * as personal from '@/ui/core/api/personal/documents'
import { VERSION_PERSONAL } from '@/ui/core/constants/editions'
import { WorkConfirm } from '@/ui/kit/dialogs/WorkConfirm'
import type { Bid } from '../bid'

/** Asks for the template that the bid's documents are made from. */
export const getTemplate = ({ edition, instId }: Bid) => (edition === VERSION_PERSONAL ? personal : company).getStepDlt({ instId })

/** Whether the template can be filled in. In a company's bid, users' own templates can't, and the user is told so. */
export function mayFill({ edition }: Pick<Bid, 'edition'>, template?: ProjectDocuments): boolean {
  if (edition === VERSION_PERSONAL || template?.bidDocTypeId === 1) return true
  WorkConfirm({
    title: '温馨提示',
    message: '目前仅通用模板支持使用一键填充功能，自定义模板暂不支持，敬请期待',
    showCancelButton: false,
    confirmButtonText: '我知道了',
  })
  return false
}
