import { reactive } from 'vue'

/** Route paths whose page holds unsaved edits. */
export const isEditMap = reactive(new Map<string, boolean>())
