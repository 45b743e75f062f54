/*
 * Three screens, two of them opened on a project's task at step 50; only data filling is typed
 * into.
 */
import type { Screen } from '../screens'

export const screens: Screen[] = [
  { address: '/workbench/bid-editing/data-filling', step: 50, ready: '[placeholder=担保金额]', field: '[placeholder=担保金额]' },
  { address: '/resource/enterprise/index', ready: '.template-wall li' },
  { address: '/workbench/page/edit-bidding-documents-page', step: 50, ready: '#EditBiddingDocumentsPage' },
]
