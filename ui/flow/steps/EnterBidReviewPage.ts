import { h } from 'vue'
import type { Id } from '@/contract/envelope'
import { getDocEditConfig } from '@/ui/core/api/bid-flow/documents'
import { doDocAudit, doDocAuditRecall, getDocAuditDetail } from '@/ui/core/api/bid-flow/review'
import { dataOf } from '@/ui/core/request/request'
import OnlyOffice from '@/ui/documents/OnlyOffice.vue'
import { stepPage } from './frame/stepPage'
import { agreement, recall, refusal } from './parts/actions'
import { completed, returned } from './parts/outcomes'

const name = '标书审核'

/** The integrated document, once its review can be read. */
async function load({ instId }: { instId: Id }) {
  dataOf(await getDocAuditDetail({ instId }))
  return getDocEditConfig({ instId, fileAction: 'view', clientType: 'embedded', splitId: '1' })
}

export default stepPage({
  name,
  load,
  body: ({ stored }) => h(OnlyOffice, { id: 'EnterBidReviewPage', editConfig: stored }),
  actions: [
    {
      ...refusal,
      label: '退回修改',
      when: ({ detail }) => detail.canHandle,
      opinion: { ...refusal.opinion, returnsTo: () => '标书编辑' },
      send: ({ instId }, auditDesc) => doDocAudit({ instId, auditType: 2, auditDesc }),
      result: returned(name, true),
    },
    {
      ...agreement,
      label: '审核通过',
      when: ({ detail }) => detail.canHandle,
      send: ({ instId }, auditDesc) => doDocAudit({ instId, auditType: 1, auditDesc }),
      result: completed(name),
    },
    {
      ...recall,
      apart: true,
      when: ({ detail }) => detail.canHandle && detail.canBackStepStatus === 60,
      send: ({ instId }) => doDocAuditRecall({ instId, recallDesc: '' }),
      told: '撤销成功',
      // A new verdict may follow at once, and leads to other steps.
      after: (_, loadProject) => void loadProject(),
    },
  ],
})
