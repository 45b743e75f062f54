/*
 * Lists wallpapers, lists those the viewer has starred, and carries out what the viewer does with
 * one of them. Both lists run through `pageOf`, which filters the stored records, pages them and
 * has `showWallpaper` turn a record into its client form. Stars are kept apart from the wallpaper
 * record, so `isCollect` is worked out per viewer at that point.
 */
import type { Paging } from '@/contract/envelope'
import type { Wallpaper, WallpaperServices } from '@/contract/platform/wallpapers'
import { found, refuse } from '../engine/answers'
import type { Stored } from '../engine/database'
import type { Handlers, Incoming } from '../engine/gateway'
import { equals, page } from '../engine/lists'
import { number } from '../engine/read'
import { stars, type Asking } from './marks'
import type { WallpaperRecord } from './records'

/**
 * An id without a record gives undefined, not a refusal.
 */
export function showWallpaper(call: Asking, wallpaperId: number | undefined): Wallpaper | undefined {
  const wallpaper = call.store.wallpapers.get(wallpaperId)
  if (!wallpaper) return undefined
  const { id, fileId, clientType, status } = wallpaper
  return { id, wpUrl: call.files.picture(fileId), clientType, status, isCollect: stars.has(call, 'wallpaper', id) ? 1 : 0 }
}

export const wallpapers: Handlers<keyof WallpaperServices> = {
  '/lh-comp/pws/confctr/skin/list': call => pageOf(call, call.store.wallpapers.all()),

  '/lh-comp/uws/confctr/skin/collects': call =>
    pageOf(call, stars.items(call, 'wallpaper').flatMap(id => call.store.wallpapers.get(id) ?? [])),

  '/lh-comp/uws/confctr/skin/handle': (call) => {
    const { request, store, viewer } = call
    const { id } = found(store.wallpapers.get(request.skinId))
    // `value` matters for type 1 alone: 1 adds the star, anything else removes it. Types 2 and 3
    // store the id in separate fields of the user.
    switch (number(request.opType)) {
      case 1: return number(request.value) === 1 ? stars.add(call, 'wallpaper', id) : stars.remove(call, 'wallpaper', id)
      case 2: return void store.users.patch(viewer.userId, { wpId: id })
      case 3: return void store.users.patch(viewer.userId, { lockWpId: id })
      default: return refuse('请求参数有误')
    }
  },
}

function pageOf(call: Asking & { request: Incoming<Paging & { clientType?: number, status?: number }> }, rows: Stored<WallpaperRecord>[]) {
  const { request } = call
  const shown = rows.filter(row => equals(row.clientType, request.clientType) && equals(row.status, request.status))
  // The rows come straight from the store, so the lookup by id finds them again and the `!` holds.
  return page(shown, request, row => showWallpaper(call, row.id)!)
}
