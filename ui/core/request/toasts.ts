import { ElMessage } from 'element-plus/es/components/message/index.mjs'

type ToastType = 'success' | 'warning' | 'error' | 'info'

const PAUSE = 3000

/** A toast that says one thing at a time: what comes while it stands is dropped. */
export function showMessage(defaultType: ToastType) {
  let free = -Infinity
  return function getMessage(message: string, type: ToastType = defaultType): void {
    if (performance.now() < free) return
    free = performance.now() + PAUSE
    // A toast that is closed early makes room for the next one.
    ElMessage({ message, type, showClose: true, duration: PAUSE, onClose: () => { free = -Infinity } })
  }
}
