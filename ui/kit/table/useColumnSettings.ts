import { computed, ref } from 'vue'
import { usePage } from '@/ui/core/page'
import { getTableColumnFilter, removeTableColumnFilter, saveTableColumnFilter } from './column-settings'
import { isStructural, type TableField } from './fields'

export interface ColumnChoice {
  prop: string
  label: string
}

/**
 * The columns that users may hide, and those that they have hidden, also if columns come and go with the screen's
 * tabs. Tables of one page share their settings. The column whose head opens these settings is never hidden: nobody
 * could show the others again.
 */
export function useColumnSettings<Row extends object>(offered: () => TableField<Row, string>[], holdsControl: (field: TableField<Row, string>) => boolean) {
  const tableKey = usePage().name ?? ''
  const hidden = ref(getTableColumnFilter(tableKey) || [])

  const choices = computed(() => offered().flatMap((field): ColumnChoice[] => {
    const { prop, label = '' } = field
    return !prop || holdsControl(field) || (isStructural(field) && !field.columnFilter) ? [] : [{ prop, label }]
  }))

  function isHidden({ prop }: TableField<Row, string>): boolean {
    return offered().some(holdsControl) && choices.value.some(choice => choice.prop === prop) && hidden.value.includes(prop ?? '')
  }

  function hide(props: string[]) {
    hidden.value = props
    if (props.length) saveTableColumnFilter(tableKey, props)
    else removeTableColumnFilter(tableKey)
  }

  return { choices, hidden, isHidden, hide }
}
