import type { DirectiveBinding, ObjectDirective } from 'vue'
import { checkBidRole } from '../utils/roles'

/** Hidden elements with the display that they had of their own. */
const hidden = new WeakMap<HTMLElement, string>()

/**
 * `v-bid-role="['0', 'root']"`: only these workbench roles see the element. It is hidden, not removed, since the
 * framework would stumble over its gap beside a loop or an else branch.
 */
export const bidRole: ObjectDirective<HTMLElement, string[]> = { mounted: checkPermission, updated: checkPermission }

function checkPermission(element: HTMLElement, { value }: DirectiveBinding<string[]>) {
  if (!Array.isArray(value)) throw new Error('need permission! Like v-permission="[\'0\',\'1\']"')
  const { style } = element
  if (value.length && !checkBidRole(value)) {
    if (!hidden.has(element)) hidden.set(element, style.display)
    style.display = 'none'
  } else if (hidden.has(element)) {
    style.display = hidden.get(element) ?? ''
    hidden.delete(element)
  }
}
