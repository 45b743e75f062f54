import { ElMessageBox, type ElMessageBoxOptions } from 'element-plus'
import 'element-plus/es/components/message-box/style/css'
import 'virtual:icon-masks.css'
import { h, ref, watch } from 'vue'
import { useRouter } from '@/ui/core/router/router'
import { useUserStore } from '@/ui/core/stores/user'
import HtmlContent from '../html/HtmlContent.vue'
import './work-confirm.css'

type Action = 'confirm' | 'cancel' | 'close'

export interface WorkConfirmOptions extends Omit<ElMessageBoxOptions, 'title' | 'message' | 'type' | 'callback'> {
  /** Markup, like `message`: texts from records and users are escaped by the caller. */
  title?: string
  message?: string
  type?: 'primary' | 'warning' | 'error'
  iconColor?: string
  callback?: (action: Action) => void
}

/** How many questions wait for their answers. */
export const standing = ref(0)

/**
 * Asks a question. The answer comes only through `callback`; act on "confirm" alone. The question
 * closes with its page, at a sign-out, or when its asker calls the returned function, and then answers "close".
 */
export function WorkConfirm({ title, message, type = 'primary', iconColor, callback, ...options }: WorkConfirmOptions): () => void {
  const { currentRoute } = useRouter()
  let close = () => {}
  const withdraw = () => close()
  const forget = watch([() => currentRoute.value.fullPath, () => useUserStore().isLogin], withdraw)

  standing.value++
  void ElMessageBox({
    showCancelButton: true,
    distinguishCancelAndClose: true,
    closeOnClickModal: false,
    closeOnHashChange: false,
    buttonSize: 'default',
    ...options,
    customClass: `work-confirm ${options.customClass ?? ''}`,
    message(box) {
      close = box.close
      return h('div', [
        h('div', { class: 'work-confirm__title' }, [
          h('i', { class: ['ri-error-warning-fill', type], style: { color: iconColor } }),
          h(HtmlContent, { html: title }),
        ]),
        h(HtmlContent, { class: 'work-confirm__message', html: message }),
      ])
    },
    callback(action: Action) {
      forget()
      standing.value--
      callback?.(action)
    },
  })
  return withdraw
}
