import { provideGlobalConfig } from 'element-plus/es/components/config-provider/index.mjs'
import zhCn from 'element-plus/es/locale/lang/zh-cn.mjs'
import type { App } from 'vue'

/** The controls kit in Chinese and in the size that the whole client uses; toasts and boxes included. */
export function standardControls(app: App): void {
  provideGlobalConfig({ locale: zhCn, size: 'small' }, app, true)
}
