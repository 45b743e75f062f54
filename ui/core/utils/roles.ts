import { ElMessage } from 'element-plus/es/components/message/index.mjs'
import { NO_RIGHTS } from '../request/errors'
import { useUserStore } from '../stores/user'

/** Whether the member's workbench role is one of these. */
export function checkBidRole(roles: string[]): boolean {
  return roles.some(role => role === useUserStore().bidRoleCode)
}

/** Whether the user assigns bids and judges them. */
export const isBidManager = (): boolean => checkBidRole(['0', 'root', '1000'])

export function checkEnterpriseRole(roles: string[]): boolean {
  return roles.some(role => role === useUserStore().roleCode)
}

/*
 * What one may do in the company. Until the roles have come nobody is kept from anything: the service judges every
 * request.
 */

/** Whether the user manages the company's members and settings. */
export const isCompanyManager = (): boolean => !checkEnterpriseRole(['1000'])

/** Whether the company is the user's own, to be handed over or disbanded. */
export const isCompanyCreator = (): boolean => !checkEnterpriseRole(['root', '1000'])

/** Whether the user keeps the records that the company's bids are filled from. All members read them. */
export const isCompanyDataEditor = (): boolean => isCompanyManager() || checkBidRole(['0', 'root', '1000', '1001'])

/** For what all see, but not all may do: whoever lacks the right is told so. */
export function checkRight(right: () => boolean): boolean {
  const has = right()
  if (!has) ElMessage.error(NO_RIGHTS)
  return has
}

/** Asked before a column or button that names a permission is shown. For now, nothing is hidden by it. */
export function checkPermission(_permission?: unknown, _granted?: unknown): boolean {
  return true
}
