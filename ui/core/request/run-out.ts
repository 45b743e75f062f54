import { ElMessage, type MessageHandler } from 'element-plus/es/components/message/index.mjs'
import { watch } from 'vue'
import { above } from '../above'
import { isEditMap } from '../stores/edit-marks'

let standing: MessageHandler | undefined

/** Tells a user whose sign-in has run out to copy the unsaved work first, as long as there is any. On the lock screen nobody could copy it. */
export function askToCopy(): void {
  if (above().graphical().lockStatus) return
  standing ??= ElMessage({
    message: '登录已过期，请先复制未保存的内容，再重新登录',
    type: 'warning',
    duration: 0,
    showClose: true,
    onClose: () => { standing = undefined },
  })
}

watch(() => isEditMap.size > 0, edited => edited || withdrawRunOut())

/** The service has accepted the sign-in after all. */
export function withdrawRunOut(): void {
  standing?.close()
}
