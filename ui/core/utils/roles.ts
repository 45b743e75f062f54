import { ElMessage } from 'element-plus/es/components/message/index.mjs'
import { useUserStore } from '../stores/user'

/** Whether the member's workbench role is one of these. */
export function checkBidRole(roles: string[]): boolean {
  return roles.some(role => role === useUserStore().bidRoleCode)
}

/** Who assigns the bids and judges them. */
export const isBidManager = (): boolean => checkBidRole(['0', 'root', '1000'])

export function checkEnterpriseRole(roles: string[]): boolean {
  return roles.some(role => role === useUserStore().roleCode)
}

/** For what plain members see but may not do: tells them so. */
export function mayManageEnterprise(): boolean {
  const may = !checkEnterpriseRole(['1000'])
  if (!may) ElMessage.error('权限不足，请联系企业管理员操作')
  return may
}

/** Asked before a column or button that names a permission is shown; no permission hides one today. */
export function checkPermission(_permission?: unknown, _granted?: unknown): boolean {
  return true
}
