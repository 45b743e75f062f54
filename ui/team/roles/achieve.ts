/*
 * Shows `RoleMembers` for the enterprise roles, whose requests and rights come from
 * `enterpriseRoles`.
 */
import { defineComponent, h } from 'vue'
import { enterpriseRoles } from './kinds'
import RoleMembers from './RoleMembers.vue'

export default defineComponent(() => () => h(RoleMembers, { kind: enterpriseRoles }))
