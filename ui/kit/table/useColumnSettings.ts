import { computed, ref, type ComputedRef, type Ref } from 'vue'
import { useRoute } from 'vue-router'
import { getTableColumnFilter, removeTableColumnFilter, saveTableColumnFilter } from './column-settings'
import { isStructural, type TableField } from './fields'

export interface ColumnChoice {
  prop: string
  label: string
}

/**
 * The columns that users may hide, and those they have hidden. Tables under one route share their settings.
 * What holds the control is never among them: hidden, it would take the way back with it.
 */
export function useColumnSettings<Row extends object>(
  fields: () => TableField<Row>[],
  offered: () => TableField<Row>[],
  holdsControl: (field: TableField<Row>) => boolean,
): {
  choices: ComputedRef<ColumnChoice[]>
  hidden: Ref<string[]>
  hide: (props: string[]) => void
} {
  const tableKey = String(useRoute()?.name ?? '')

  const choicesAmong = (fields: TableField<Row>[]): ColumnChoice[] => fields.flatMap((field) => {
    const { prop, label = '' } = field
    return !prop || holdsControl(field) || (isStructural(field) && !field.columnFilter) ? [] : [{ prop, label }]
  })
  const choices = computed(() => choicesAmong(offered()))

  const stored = fields().some(holdsControl) && getTableColumnFilter(tableKey) || []
  const hidden = ref(stored.filter(prop => choicesAmong(fields()).some(choice => choice.prop === prop)))

  return {
    choices,
    hidden,
    hide(props) {
      hidden.value = props
      if (props.length) saveTableColumnFilter(tableKey, props)
      else removeTableColumnFilter(tableKey)
    },
  }
}
