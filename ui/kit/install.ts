import type { ElLoadingDirective } from 'element-plus'
import { defineAsyncComponent, type App } from 'vue'
import type LhFormRender from './form/LhFormRender.vue'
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
 * What is asked for by name while the program runs. A name in a template needs no registration: the build finds
 * the component's file by it and imports it there. `GlobalComponents` gives such names their types.
 */
export function installKit(app: App): void {
  app.component('SvgIcon', SvgIcon)
  app.component('VmoPagination', LhPagination)
  app.component('VmoFormRender', defineAsyncComponent(() => import('./form/LhFormRender.vue')))
}

declare module 'vue' {
  interface GlobalComponents {
    LhFormRender: typeof LhFormRender
    LhPagination: typeof LhPagination
    LhSearch: typeof LhSearch
    SvgIcon: typeof SvgIcon
    LhTable: typeof LhTable
    ListPage: typeof ListPage
    VmoBankInput: typeof VmoBankInput
    VmoEmailInput: typeof VmoEmailInput
    VmoInputNumber: typeof VmoInputNumber
    VmoPagination: typeof LhPagination
    VmoSwitch: typeof VmoSwitch
  }
  interface GlobalDirectives {
    vLoading: typeof ElLoadingDirective
  }
}
