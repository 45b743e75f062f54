import type { StoredFile } from '@/contract/files'
import type { StepCode } from '@/contract/projects/project'
import type { FormField } from '@/ui/kit/form/field'
import LhUpload from '@/ui/kit/uploads/LhUpload.vue'
import type { StepState } from '../frame/step'
import { mayWork } from './actions'
import LastingFiles from './LastingFiles.vue'
import SavedFiles from './SavedFiles.vue'

interface Files {
  /** The form's field for the files that are uploaded here. */
  prop: string
  /** The files that the step's record has already. */
  saved: StoredFile[] | undefined
  code: StepCode
  label?: string
  /** The files belong to the step as soon as they are uploaded: they aren't sent with the form. */
  lasting?: boolean
}

export const heading = (label: string): FormField<never> => ({ prop: label, type: 'title', label })

/** An upload field for whoever works on the step. All others see the stored files. */
export function filesField<Form extends object>(state: Pick<StepState<unknown, unknown>, 'instId' | 'detail' | 'mode'>, { prop, saved, code, label = '附件', lasting }: Files): FormField<Form> {
  if (!mayWork(state)) return savedFiles({ prop, saved, label })
  const attrs = { limit: 0, uploadUrl: '/lh-bidctr/uws/proj/bidflow/file/upload', instId: state.instId, currentIndex: code }
  return lasting
    ? { prop, label, type: 'component', component: LastingFiles, attrs: { ...attrs, saved: saved ?? [] } }
    : { prop, label, type: 'component', component: LhUpload, attrs }
}

export function savedFiles<Form extends object>({ prop, saved, label = '附件' }: Omit<Files, 'code' | 'lasting'>): FormField<Form> {
  return { prop, label, type: 'component', component: SavedFiles, attrs: { list: saved } }
}
