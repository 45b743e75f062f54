/** Whose own templates are listed. */
export const ownerTabs: { value: 1 | 2, label: string }[] = [
  { value: 1, label: '我的模板' },
  { value: 2, label: '企业模板' },
]
