import type { Screen } from '../screens'

export const screens: Screen[] = [
  { address: '/team/operationLog', field: '.lh-search input' },
]
