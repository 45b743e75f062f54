import type { ElLoadingDirective } from 'element-plus'
import { defineAsyncComponent, type App } from 'vue'
import SvgIcon from './icon/SvgIcon.vue'
import type LhTable from './table/LhTable.vue'

/** Registers what screens use by name without importing it. What the sign-in screen doesn't show loads on first use. */
export function installKit(app: App): void {
  app.component('SvgIcon', SvgIcon)
  app.component('LhTable', defineAsyncComponent(() => import('./table/LhTable.vue')))
}

declare module 'vue' {
  interface GlobalComponents {
    SvgIcon: typeof SvgIcon
    LhTable: typeof LhTable
  }
  interface GlobalDirectives {
    vLoading: typeof ElLoadingDirective
  }
}
