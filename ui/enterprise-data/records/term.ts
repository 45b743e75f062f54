import type { FormField, FormValues } from '@/ui/kit/form/field'

/** The names of a record's fields that say how long a certificate, licence or contract is valid. */
interface Term {
  /** This field holds 0 for a certificate that expires, 1 for one that is valid for good. */
  kind: string
  start: string
  end: string
  required?: boolean
  hidden?: (form: FormValues) => boolean
  /** The labels of the fields, and the placeholders of the empty ones. */
  words?: { kind: string, days: string, day?: string, ends: [start: string, end: string] }
}

const usual: Term['words'] = { kind: '有效期类型', days: '发证时间', ends: ['发证日期', '有效期截至时间'] }

/** The form field that holds both days of a range. */
export const RANGE = 'term'

/** Form fields that ask whether a certificate expires, and for its days: first and last, or only the first if it is valid for good. */
export const termFields = ({ kind, start, end, required, hidden = () => false, words = usual! }: Term): FormField[] => [
  { prop: kind, label: words.kind, type: 'radio-group', options: [{ value: 0, label: '有期限' }, { value: 1, label: '长期' }], default: 0, required: true, hidden },
  {
    // The first day of the range, so that it is kept when the user changes between "有期限" and "长期".
    prop: `${RANGE}.0`, label: words.days, type: 'date', required, outputFormat: (day = '') => ({ [start]: day }),
    attrs: words.day ? { placeholder: words.day } : {}, hidden: (form: FormValues) => hidden(form) || form[kind] !== 1,
  },
  {
    prop: RANGE, label: words.days, type: 'daterange', startProp: start, endProp: end, required,
    attrs: { startPlaceholder: words.ends[0], endPlaceholder: words.ends[1] }, hidden: (form: FormValues) => hidden(form) || form[kind] !== 0,
  },
]

/** Puts a stored record's two days into the form's range. One of them may be missing. */
export function withTerm<Stored extends object>(record: Stored, start: keyof Stored, end: keyof Stored) {
  const days = [record[start] || '', record[end] || '']
  return { ...record, ...days.some(Boolean) && { [RANGE]: days } }
}
