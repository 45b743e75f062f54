import type { Screen } from '../screens'

export const screens: Screen[] = [
  { address: '/workbench/page/cost-estimation-page', step: 20, ready: '.bidding-process .current button' },
]
