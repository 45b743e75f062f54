import 'element-plus/es/components/loading/style/css.mjs'
import 'element-plus/es/components/message/style/css.mjs'
import 'element-plus/es/components/message-box/style/css.mjs'
import { provideGlobalConfig } from 'element-plus/es/components/config-provider/index.mjs'
import zhCn from 'element-plus/es/locale/lang/zh-cn.mjs'
import type { App } from 'vue'
import './styles/ground.css'
import './styles/tokens.css'

/**
 * The controls kit in Chinese and in the size that the whole client uses; toasts and boxes included, whose
 * styles no template asks for.
 */
export function standardControls(app: App): void {
  provideGlobalConfig({ locale: zhCn, size: 'small' }, app, true)
}
