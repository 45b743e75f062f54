import type { Id } from '@/contract/envelope'

/** Where an upload control sends a project's tender file. */
export const tenderFileOf = (instId: Id) => ({ uploadUrl: '/lh-bidctr/uws/proj/bidflow/file/upload', instId })
