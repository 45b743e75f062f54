import { ElMessage } from 'element-plus/es/components/message/index.mjs'
import { above } from '../above'
import { SERVICE_PHONE } from '../settings'

const title = '温馨提示'

/** Opens the chat with the customer service, and returns whether there is one. */
export function openCustomerService(): boolean {
  if (!window.qimoChatClick) {
    ElMessage.warning(`在线客服暂时无法使用，请致电${SERVICE_PHONE}`)
    return false
  }
  window.qimoChatClick()
  return true
}

let askingAboutStorage = false

/** Files picked together all fail; one question is enough for them. */
export function uploadFileFull(): void {
  if (askingAboutStorage) return
  askingAboutStorage = true
  above().confirm({
    title,
    message: '上传失败，云端存储空间已满，可联系客服获取帮助',
    cancelButtonText: '我知道了',
    confirmButtonText: '联系客服',
    callback(action) {
      askingAboutStorage = false
      if (action === 'confirm') openCustomerService()
    },
  })
}

let askingAboutEdits = false

/** Asks before unsaved work is left; rejects when the user stays, and while the question is open already. */
export async function editConfirmPromise(): Promise<void> {
  if (askingAboutEdits) throw new Error('asked already')
  askingAboutEdits = true
  const answer = await new Promise<string>(callback => above().confirm({
    title,
    message: '当前有正在编辑的内容，是否离开当前页面',
    cancelButtonText: '取消',
    confirmButtonText: '确认关闭',
    callback,
  }))
  askingAboutEdits = false
  if (answer !== 'confirm') throw new Error('give up and leave')
}

/** Whether unsaved edits may be given up. Where there are none, nobody is asked. */
export async function mayGo(edited: boolean): Promise<boolean> {
  return !edited || editConfirmPromise().then(() => true, () => false)
}
