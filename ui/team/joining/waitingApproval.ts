/*
 * Wraps `JoinRequests` with `waiting` set, so that it can be used without props.
 */
import { defineComponent, h } from 'vue'
import JoinRequests from './JoinRequests.vue'

export default defineComponent(() => () => h(JoinRequests, { waiting: true }))
