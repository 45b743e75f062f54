/*
 * Copies an element's current value on click. Hooks store the value by element, and one shared
 * listener looks it up, so updates need no new listener.
 */
import { ElMessage } from 'element-plus/es/components/message/index.mjs'
import type { ObjectDirective } from 'vue'

const values = new WeakMap<EventTarget, unknown>()

/** `v-copy="text"`: a click copies the text. */
export const copy: ObjectDirective<HTMLElement, unknown> = {
  mounted(element, { value }) {
    values.set(element, value)
    element.addEventListener('click', copyValue)
  },
  updated: (element, { value }) => void values.set(element, value),
  unmounted: element => element.removeEventListener('click', copyValue),
}

function copyValue({ currentTarget }: Event) {
  const value = currentTarget && values.get(currentTarget)
  // An empty string or 0 copies nothing, and a refused write shows no message.
  if (value) navigator.clipboard.writeText(String(value)).then(() => showTooltip('复制成功'), () => undefined)
}

export function showTooltip(msg: string): void {
  console.log('msg', msg)
  ElMessage.success(msg)
}
