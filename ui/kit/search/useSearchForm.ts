import { ElMessage } from 'element-plus'
import { cloneDeep, isEqual, isPlainObject, pickBy, union } from 'lodash-es'
import { computed, ref, watch, type Ref } from 'vue'
import { faultOf } from '../controls/faults'
import { isRange } from '../controls/field'
import { useFieldOptions } from '../controls/useFieldOptions'
import { isFilled } from '../form/rules'
import type { ValueEvents } from '../useValue'
import { keyOf, type FormValues, type SearchField } from './fields'

export interface SearchProps {
  value?: FormValues
  fields?: SearchField[]
  /** How many fields show while the form is folded; 0 shows all, always. */
  showIndex?: number
  showReset?: boolean
  labelWidth?: string
  gutter?: number
  span?: number
  /** Width of a field on large screens, in 24ths of the row. */
  lgSpan?: number
  disabled?: boolean
}

export const searchDefaults = { fields: () => [], showIndex: 2, showReset: true, labelWidth: '5em', gutter: 15, span: 8, lgSpan: 8 }

export interface SearchEvents extends ValueEvents<FormValues> {
  'search': [values: FormValues]
  'reset': []
  'update:expand': [expanded: boolean]
}

type Emit = <Name extends keyof SearchEvents>(event: Name, ...payload: SearchEvents[Name]) => void

interface Ways {
  /** The path of the options in a reply, unless the field names one. */
  optionsAt?: string
  /** Which fields are on show: all that aren't hidden, when absent. */
  isOffered?: (field: SearchField) => boolean
}

/**
 * What every search form does, however it is drawn: it holds the values, loads the options, folds, and
 * reports what is searched for in the shape that list requests expect.
 */
export function useSearchForm(props: SearchProps, emit: Emit, { optionsAt = '', isOffered }: Ways = {}) {
  const fields = () => props.fields ?? []
  const form: Ref<FormValues> = ref(Object.fromEntries(fields().map(field => [keyOf(field), firstValue(field)])))
  const initial = cloneDeep(form.value)
  const { options, loading, setFieldOptions, renew } = useFieldOptions(fields(), keyOf, optionsAt)
  const expanded = ref(false)

  watch(form, report, { deep: true, immediate: true })
  watch(() => props.value, (value, before) => {
    if (value && value !== form.value && !isEqual(value, before)) form.value = value
  })
  watch(expanded, () => emit('update:expand', expanded.value))

  function report() {
    emit('update:value', form.value)
    emit('input', form.value)
  }

  const holds = (rule: SearchField['hidden'], otherwise = false) =>
    typeof rule === 'function' ? rule(form.value) : rule ?? otherwise
  const isHidden = (field: SearchField) => holds(field.hidden)
  const offered = computed(() => fields().filter(isOffered ?? (field => !isHidden(field))))
  /** Fields that held something when the form was folded, which stay in sight until it starts anew. */
  const staying = ref<string[]>([])
  const shown = computed(() => offered.value.filter((field, at) => expanded.value || !props.showIndex || at < props.showIndex || staying.value.includes(keyOf(field))))
  const isDisabled = (field: SearchField) => holds(field.disabled, props.disabled)

  function getFormValues({ format = false, hidden = true } = {}): FormValues {
    if (!format) return cloneDeep(form.value)
    const reported = fields().filter(field => hidden || !isHidden(field))
    return cloneDeep(Object.assign({}, ...reported.map(field => formatted(field, form.value))))
  }

  function setFormValues(values: FormValues = {}) {
    for (const [key, value] of Object.entries(values)) {
      if (!(key in form.value)) continue
      const convert = fields().find(field => keyOf(field) === key)?.inputFormat
      if (convert) form.value[key] = convert(value)
      else if (value !== null && value !== undefined) form.value[key] = value
    }
    unfold()
  }

  /**
   * Shows the values of another search, which `getFormValues` returned before; without them, those of a new form. What the
   * user has typed since the search `before` stays.
   */
  function show(values: FormValues = {}, before: FormValues = {}) {
    const typed = pickBy(form.value, (value, key) => !isEqual(value, initial[key]) && !isEqual(value, before[key]))
    const shown = cloneDeep({ ...initial, ...values, ...typed })
    if (isEqual(shown, form.value)) return
    form.value = shown
    staying.value = []
    unfold()
  }

  const isEntered = (field: SearchField) => isFilled(form.value[keyOf(field)])

  /** Unfolds the form where a folded field narrows the search. */
  function unfold() {
    if (props.showIndex && offered.value.slice(props.showIndex).some(isEntered)) expanded.value = true
  }

  /** Reports the new record at once, since whoever has bound it may write into it right away. */
  function resetFields() {
    form.value = cloneDeep(initial)
    report()
  }

  function search() {
    for (const field of fields().filter(field => !isHidden(field))) {
      const fault = faultOf(form.value[keyOf(field)], field)
      if (fault) return void ElMessage.warning([field.label, fault].filter(Boolean).join('：'))
    }
    emit('search', getFormValues({ format: true, hidden: false }))
  }

  function reset() {
    resetFields()
    expanded.value = false
    staying.value = []
    emit('reset')
  }

  function handleExpand() {
    staying.value = union(staying.value, offered.value.filter(isEntered).map(keyOf))
    expanded.value = !expanded.value
  }

  return {
    form, options, loading, renew, expanded, offered, shown, isDisabled,
    methods: { getFormValues, setFormValues, show, setFieldOptions, resetFields, search, reset, handleExpand },
  }
}

function firstValue(field: SearchField): unknown {
  if ('default' in field) return cloneDeep(field.default)
  return field.type === 'checkbox-group' ? [] : undefined
}

function formatted(field: SearchField, form: FormValues): FormValues {
  const { outputFormat, startProp, endProp } = field
  const key = keyOf(field)
  const value = form[key]

  if (outputFormat === false) return {}
  if (outputFormat) {
    const result = outputFormat(value, form)
    return result === null ? {} : isRecord(result) ? result : { [key]: result }
  }
  if (isRange(field) && startProp && endProp) {
    const [start = '', end = ''] = Array.isArray(value) ? value : []
    const wholeDays = field.type === 'datetotimerange'
    return {
      [startProp]: start && wholeDays ? `${start} 00:00:00` : start,
      [endProp]: end && wholeDays ? `${end} 23:59:59` : end,
    }
  }
  return { [key]: value }
}

function isRecord(value: unknown): value is FormValues {
  return isPlainObject(value)
}
