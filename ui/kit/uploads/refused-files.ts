import { ElMessage } from 'element-plus'
import { h } from 'vue'
import RefusedFiles from './parts/RefusedFiles.vue'

/** The names of the refused files, by what is wrong with them. */
const refused = new Map<string, string[]>()

/** Tells the user why a file isn't taken, in one message for all files that are refused at once for the same fault. */
export function refuse(name: string, fault: string): void {
  if (!refused.size) queueMicrotask(tell)
  refused.set(fault, [...refused.get(fault) ?? [], name])
}

function tell() {
  for (const [fault, names] of refused) {
    if (names.length === 1) ElMessage.warning(`「${names[0]}」${fault}`)
    else ElMessage.warning({ message: h(RefusedFiles, { names, fault }), duration: 10_000, showClose: true })
  }
  refused.clear()
}
