import type { Id, Nothing, Paged, Paging } from '../envelope'
import type { Picture } from '../files'

export interface Wallpaper {
  id: Id
  wpUrl: Picture
  clientType: number
  status: number
  /** 1 when the caller starred it, else 0. */
  isCollect: number
}

export interface WallpaperQuery extends Paging {
  clientType?: number
  status?: number
}

/** `opType` 1 stars (`value` 1) or unstars (2), 2 sets the desktop picture, 3 the lock picture. */
export interface WallpaperOperation {
  opType: 1 | 2 | 3
  value: 1 | 2
  skinId: Id
}

export interface WallpaperServices {
  '/lh-comp/pws/confctr/skin/list': { request: WallpaperQuery, reply: Paged<Wallpaper> }
  '/lh-comp/uws/confctr/skin/collects': { request: WallpaperQuery, reply: Paged<Wallpaper> }
  '/lh-comp/uws/confctr/skin/handle': { request: WallpaperOperation, reply: Nothing }
}
