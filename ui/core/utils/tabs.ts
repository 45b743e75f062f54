import type { TabTotal } from '@/contract/envelope'

/** Writes each tab's count from the answer's totals; without totals the counts stay. A tab that the totals leave out shows no count, but keeps room for one. */
export function setTabList(totals: TabTotal[] | null | undefined, tabs: { value: number | string, num?: number | string }[]): void {
  if (!totals) return
  for (const tab of tabs) tab.num = totals.find(row => String(row.listType) === String(tab.value))?.total ?? -1
}
