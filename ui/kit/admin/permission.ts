let codes: () => string[] = () => []

/** The application that installs the admin kit says which permission codes its user has. */
export function usePermissionCodes(from: () => string[]): void {
  codes = from
}

/** What needs no permission is shown; of several codes, the user needs only one. */
export function isPermitted({ permission }: { permission?: unknown }): boolean {
  if (permission === undefined) return true
  if (Array.isArray(permission)) return permission.some(code => codes().includes(code))
  console.warn(`need roles! Like v-permission="['admin','editor']"`)
  return false
}
