import { ElMessage } from 'element-plus'
import { refuse } from './refused-files'

const MB = 1024 * 1024

/** The name from its last point on, in lower case; without a point, the whole name. */
export function suffixOf(name: string): string {
  return name.slice(Math.max(0, name.lastIndexOf('.'))).toLowerCase()
}

/** Whether a file may be sent. If not, the user is told why and, with `several`, which file it is. */
export function checkFile(file: File, { accept = '', limitSize = 0 }: { accept?: string, limitSize?: number }, several = false): boolean {
  const fault = !file.size ? '是空文件，请重新选择'
    : accept && !accept.includes(suffixOf(file.name)) ? `支持上传格式：${accept}`
      : limitSize > 0 && file.size / MB > limitSize ? `上传的文件大小不能超过 ${limitSize} M!`
        : ''
  if (!file.size) refuse(file.name, fault)
  else if (fault && several) refuse(file.name, `未上传：${fault}`)
  else if (fault) ElMessage.warning(fault)
  return !fault
}

let lastTime = 0

/** A name made from the clock, for files that must not collide with what a folder holds: 2024-3-8-9-5-7.jpg. Files that are picked together get names a second apart. */
export function timeMadeName(name: string): string {
  lastTime = Math.max(Date.now(), lastTime + 1000)
  const now = new Date(lastTime)
  const parts = [now.getFullYear(), now.getMonth() + 1, now.getDate(), now.getHours(), now.getMinutes(), now.getSeconds()]
  return parts.join('-') + suffixOf(name)
}

/** A name that isn't taken yet: 扫描件.jpg, 扫描件(2).jpg. */
export function freeName(name: string, taken: readonly (string | undefined)[]): string {
  let free = name
  for (let count = 2; taken.includes(free); count++) free = name.replace(/(\.[^.]*)?$/, `(${count})$1`)
  return free
}
