import type { DirectiveBinding, ObjectDirective } from 'vue'
import { checkBidRole } from '../utils/roles'

/**
 * `v-bid-role="['0', 'root']"`: only these workbench roles see the element. An attribute hides it (ground.css): Vue
 * couldn't update a `v-for` or `v-else` around a removed element, and `v-show` needs the element's own `display`.
 */
export const bidRole: ObjectDirective<HTMLElement, string[]> = { mounted: checkPermission, updated: checkPermission }

function checkPermission(element: HTMLElement, { value }: DirectiveBinding<string[]>) {
  if (!Array.isArray(value)) throw new Error('need permission! Like v-permission="[\'0\',\'1\']"')
  element.toggleAttribute('data-not-for-role', value.length > 0 && !checkBidRole(value))
}
