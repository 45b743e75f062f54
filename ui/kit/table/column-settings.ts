import { localEntry } from '@/ui/core/storage/local'

/** One entry for the whole interface: the hidden columns of each table, null once they all show again. */
const stored = localEntry<Record<string, string[] | null>>(`${location.origin}_TABLE_COLUMN_FILTER`)

export function saveTableColumnFilter(tableKey: string, hidden: string[]): void {
  if (tableKey) stored.set({ ...stored.get(), [tableKey]: hidden })
}

export function getTableColumnFilter(tableKey: string): string[] | false {
  return (tableKey && stored.get()?.[tableKey]) || false
}

export function removeTableColumnFilter(tableKey: string): void {
  const all = stored.get()
  if (tableKey && all) stored.set({ ...all, [tableKey]: null })
}
