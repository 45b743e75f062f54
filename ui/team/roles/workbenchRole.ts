/*
 * Renders `RoleMembers` with `workbenchRoles` fixed as its `kind`.
 */
import { defineComponent, h } from 'vue'
import { workbenchRoles } from './kinds'
import RoleMembers from './RoleMembers.vue'

export default defineComponent(() => () => h(RoleMembers, { kind: workbenchRoles }))
