import type { DateTime, Id, Nothing } from '../envelope'
import type { HeadImage, Picture } from '../files'

/** 1 personal, 2 enterprise. */
export type Edition = 1 | 2

export interface UserProfile {
  userId: Id
  nickName: string
  headImg: HeadImage
  bindPhone: string
  bindEmail: string
  bindWechat: string
  belonRegionCode: string
  belonRegionFullName: string
  dataCtime: DateTime
}

export interface Wallpaper {
  id: Id
  wpUrl: Picture
  clientType: number
  status: number
  isCollect: number
}

export interface WallpaperConfiguration {
  useVersionType: Edition
  wp?: Wallpaper
  lockWp?: Wallpaper
}

export interface ProfileServices {
  '/lh-comp/uws/persctr/user_inf/do_current_user_dtl_get': { request: Nothing, reply: UserProfile }
  '/lh-comp/uws/confctr/config': { request: Nothing, reply: WallpaperConfiguration }
  '/lh-comp/uws/confctr/save/version/type': { request: { useVersionType: Edition }, reply: Nothing }
}
