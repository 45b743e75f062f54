/*
 * Describes two workbench screens to measure: one with flow tiles, one with a searchable list.
 */
import type { Screen } from '../screens'

export const screens: Screen[] = [
  { address: '/workbench/home', ready: '.flow-tiles button' },
  {
    address: '/workbench/bidding-project/analysis',
    field: '.lh-search input',
    list: '/lh-bidctr/uws/proj_bid_flow/inst_start/analysis/audit/list',
  },
]
