import { useUserStore } from '../stores/user'

/** Whether the member's workbench role is one of these. */
export function checkBidRole(roles: string[]): boolean {
  return roles.some(role => role === useUserStore().bidRoleCode)
}

export function checkEnterpriseRole(roles: string[]): boolean {
  return roles.some(role => role === useUserStore().roleCode)
}

/** Asked before a column or button that names a permission is shown; no permission hides one today. */
export function checkPermission(_permission?: unknown, _granted?: unknown): boolean {
  return true
}
