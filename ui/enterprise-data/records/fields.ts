import type { FormField } from '@/ui/kit/form/field'
import LhUploadNew from '@/ui/kit/uploads/LhUploadNew.vue'
import type { UploadTarget } from '../upload-targets'

/** Pictures of a record, of up to 3 MB each. */
export const pictures = (prop: string, label: string, target: UploadTarget, limit = 5): FormField => ({
  prop, label, type: 'component', component: LhUploadNew, default: [],
  attrs: { type: 'image', inOrder: true, multiple: true, accept: '.jpg,.jpeg,.png', limit, limitSize: 3, tip: limit > 1 ? `不超过3M，最多${limit}张` : '不超过3M', ...target },
})
