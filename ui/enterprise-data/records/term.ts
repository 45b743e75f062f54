import type { FormField, FormValues } from '@/ui/kit/form/field'

/** Where a record holds how long a paper is valid. */
interface Term {
  /** 0 with an end, 1 without. */
  kind: string
  start: string
  end: string
  required?: boolean
  hidden?: (form: FormValues) => boolean
  /** The words for the question and for the days, and what the empty boxes say. */
  words?: { kind: string, days: string, day?: string, ends: [start: string, end: string] }
}

const usual: Term['words'] = { kind: '有效期类型', days: '发证时间', ends: ['发证日期', '有效期截至时间'] }

/** The two days of a range stand in a field of their own. */
export const RANGE = 'term'

/** Whether a paper runs out, and the days: a range, or one day for what is valid for good. */
export const termFields = ({ kind, start, end, required, hidden = () => false, words = usual! }: Term): FormField[] => [
  { prop: kind, label: words.kind, type: 'radio-group', options: [{ value: 0, label: '有期限' }, { value: 1, label: '长期' }], default: 0, required: true, hidden },
  {
    // The first of the range: a day that was corrected there is the same here.
    prop: `${RANGE}.0`, label: words.days, type: 'date', required, outputFormat: (day = '') => ({ [start]: day }),
    attrs: words.day ? { placeholder: words.day } : {}, hidden: (form: FormValues) => hidden(form) || form[kind] !== 1,
  },
  {
    prop: RANGE, label: words.days, type: 'daterange', startProp: start, endProp: end, required,
    attrs: { startPlaceholder: words.ends[0], endPlaceholder: words.ends[1] }, hidden: (form: FormValues) => hidden(form) || form[kind] !== 0,
  },
]

/** A stored record, as a form with such a range takes it. One day alone is kept as well. */
export function withTerm<Stored extends object>(record: Stored, start: keyof Stored, end: keyof Stored) {
  const days = [record[start] || '', record[end] || '']
  return { ...record, ...days.some(Boolean) && { [RANGE]: days } }
}
