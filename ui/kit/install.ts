import type { ElLoadingDirective } from 'element-plus'
import type { App } from 'vue'
import SvgIcon from './icon/SvgIcon.vue'

/** Registers what screens use by name without importing it. */
export function installKit(app: App): void {
  app.component('SvgIcon', SvgIcon)
}

declare module 'vue' {
  interface GlobalComponents {
    SvgIcon: typeof SvgIcon
  }
  interface GlobalDirectives {
    vLoading: typeof ElLoadingDirective
  }
}
