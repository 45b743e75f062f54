/*
 * Defines the page on which a bid document is read and judged. It has no form and loads no record
 * of its own: the body draws the document from the project's id and detail. Both verdicts go
 * through doDocAudit and differ in auditType, 2 to return the document and 1 to approve it.
 */
import { h } from 'vue'
import { doDocAudit, doDocAuditRecall } from '@/ui/core/api/bid-flow/review'
import { stepPage } from './frame/stepPage'
import { agreement, recall, refusal } from './parts/actions'
import { completed, returned } from './parts/outcomes'
import ReviewedDocument from './parts/ReviewedDocument.vue'

const name = '标书审核'

export default stepPage({
  name,
  // The verdicts below can be given even if the document doesn't open.
  body: ({ instId, detail }) => h(ReviewedDocument, { instId, returned: detail.currentNodeCode === 50 }),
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
      // Needs canHandle too, so the recall appears beside the two verdicts and not in their place.
      when: ({ detail }) => detail.canHandle && detail.canBackStepStatus === 60,
      send: ({ instId }) => doDocAuditRecall({ instId, recallDesc: '' }),
      told: '撤销成功',
    },
  ],
})
