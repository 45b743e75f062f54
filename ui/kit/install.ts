/*
 * Makes kit components known to an app by name, and tells the type checker which names exist.
 * `installKit` registers three components itself and leaves the others to the installers of the
 * form controls and the admin part. The declarations at the end vanish when the program is built,
 * so the two halves don't follow each other: a new name may need a line in both.
 */
import type { ElLoadingDirective } from 'element-plus'
import { defineAsyncComponent, type App } from 'vue'
import { request } from '@/ui/core/request/request'
import { install as installAdmin } from './admin/install'
import type VmoAside from './admin/layout/VmoAside.vue'
import type VmoHeader from './admin/layout/VmoHeader.vue'
import type VmoLayout from './admin/layout/VmoLayout.vue'
import type VmoMain from './admin/layout/VmoMain.vue'
import type VmoDialog from './admin/VmoDialog.vue'
import type VmoFormDialog from './admin/VmoFormDialog.vue'
import type VmoSearch from './admin/VmoSearch.vue'
import type VmoTable from './admin/VmoTable.vue'
import type VmoTablePage from './admin/VmoTablePage.vue'
import type LhFormRender from './form/LhFormRender.vue'
import { install as installFormControls } from './form-controls/install'
import type VmoUpload from './form-controls/upload/VmoUpload.vue'
import type VmoBankInput from './form-controls/VmoBankInput.vue'
import type VmoEmailInput from './form-controls/VmoEmailInput.vue'
import type VmoInputNumber from './form-controls/VmoInputNumber.vue'
import type VmoSwitch from './form-controls/VmoSwitch.vue'
import SvgIcon from './icon/SvgIcon.vue'
import LhPagination from './pages/LhPagination.vue'
import type ListPage from './pages/ListPage.vue'
import type LhSearch from './search/LhSearch.vue'
import type LhTable from './table/LhTable.vue'

/**
 * Registers the components that are looked up by name while the program runs. A name in a template needs no
 * registration: the build finds the component's file by it and imports it there. `GlobalComponents` gives such
 * names their types.
 */
export function installKit(app: App): void {
  // Imported as a value, so it is there at the first draw, unlike the form renderer below.
  app.component('SvgIcon', SvgIcon)
  // The same component as `LhPagination`, under a second name for lookups.
  app.component('VmoPagination', LhPagination)
  // Fetched when it is first drawn, and until then it draws nothing. The import of `LhFormRender`
  // at the top must stay a type import, or the form's code would be loaded along with this module.
  app.component('VmoFormRender', defineAsyncComponent(() => import('./form/LhFormRender.vue')))
  installFormControls(app)
  installAdmin(app, { request })
}

/**
 * Since this is a module with imports of its own, the block adds to Vue's types instead of
 * replacing them.
 */
declare module 'vue' {
  // An entry gives a name its props and slots in templates, but registers nothing.
  interface GlobalComponents {
    LhFormRender: typeof LhFormRender
    LhPagination: typeof LhPagination
    LhSearch: typeof LhSearch
    SvgIcon: typeof SvgIcon
    LhTable: typeof LhTable
    ListPage: typeof ListPage
    VmoAside: typeof VmoAside
    VmoBankInput: typeof VmoBankInput
    VmoDialog: typeof VmoDialog
    VmoEmailInput: typeof VmoEmailInput
    VmoFormDialog: typeof VmoFormDialog
    VmoHeader: typeof VmoHeader
    VmoInputNumber: typeof VmoInputNumber
    VmoLayout: typeof VmoLayout
    VmoMain: typeof VmoMain
    /**
     * Must name the component that `installKit` registers as `VmoPagination`, which here is one
     * with another name.
     */
    VmoPagination: typeof LhPagination
    VmoSearch: typeof VmoSearch
    VmoSwitch: typeof VmoSwitch
    VmoTable: typeof VmoTable
    VmoTablePage: typeof VmoTablePage
    VmoUpload: typeof VmoUpload
  }
  interface GlobalDirectives {
    /**
     * The key is the directive's name in camel case with its "v", for `v-loading` in templates.
     */
    vLoading: typeof ElLoadingDirective
  }
}
