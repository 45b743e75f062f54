/*
 * Registers the screens for templates, data filling and online editing under three parent paths.
 * Dynamic imports keep the components from being loaded along with this list. The two editors
 * share `ofProject`, while data filling names its `record` but doesn't set `isNoSidebar`.
 */
import { screen, type Routes } from '@/ui/core/router/entries'

/** Settings of the pages that each show one project. */
const ofProject = { isNoSidebar: true, record: 'instId' } as const

export const routes: Routes = {
  '/resource': [
    screen('enterprise/index', 'EnterpriseResource', '企业资源', () => import('./templates/EnterpriseResource.vue')),
  ],
  '/workbench': [
    screen('bid-editing/data-filling', 'WORKBENCH_LOGO_EDITING_DATA_FILLING', '工作台', () => import('./filling/DataFilling.vue'), { record: 'instId' }),
    screen('page/edit-bidding-documents-page', 'EditBiddingDocumentsPage', '在线编辑标书', () => import('./editor/EditBiddingDocumentsPage.vue'), ofProject),
  ],
  '/person-workbench': [
    screen('editBiDocPage', 'PersonEditBiDocPage', '编辑标书', () => import('./editor/PersonEditBiDocPage.vue'), ofProject),
  ],
}
