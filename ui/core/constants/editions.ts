import type { Edition } from '@/contract/platform/profile'

/** 个人版 */
export const VERSION_PERSONAL = 1 satisfies Edition
/** 企业版 */
export const VERSION_ENT = 2 satisfies Edition
