import type { App } from 'vue'
import type { request } from '@/ui/core/request/request'
import { usePermissionCodes } from './permission'

export const version = '1.0.0'

interface Options {
  request?: typeof request
  baseUrl?: string
  baseFileUrl?: string
  /** The codes that the `permission` of fields, columns and buttons is compared with. */
  permissionCodes?: () => string[]
}

/** Gives every component the request function and the addresses of the application that installs the kit. */
export function install({ config: { globalProperties } }: App, { request, baseUrl = '', baseFileUrl = '', permissionCodes }: Options = {}): void {
  globalProperties.$request ??= request
  globalProperties.$baseUrl = baseUrl
  globalProperties.$baseFileUrl = baseFileUrl
  if (permissionCodes) usePermissionCodes(permissionCodes)
}

declare module 'vue' {
  interface ComponentCustomProperties {
    $request: Options['request']
    $baseUrl: string
    $baseFileUrl: string
  }
}
