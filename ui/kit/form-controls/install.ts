import type { App } from 'vue'

export const version = '1.0.0'

/** What holds for every upload that doesn't say otherwise. */
export const defaults = { appid: '', baseUrl: '', baseFileUrl: '' }

export function install(_app: App, { appid = '', baseUrl = '', baseFileUrl = '' }: Partial<typeof defaults> = {}): void {
  Object.assign(defaults, { appid, baseUrl, baseFileUrl })
}
