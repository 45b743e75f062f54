/*
 * Types the calls about the signed-in user by path: the account's details, the edition in use with
 * its wallpapers, and feedback.
 */
import type { DateTime, Id, Nothing } from '../envelope'
import type { FileRef, HeadImage } from '../files'
import type { Wallpaper } from './wallpapers'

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

/**
 * Either picture may be absent. Saving the edition sends `useVersionType` alone; the pictures are
 * set through the wallpaper operation, with `opType` 2 for the desktop and 3 for the lock picture.
 */
export interface WallpaperConfiguration {
  useVersionType: Edition
  wp?: Wallpaper
  lockWp?: Wallpaper
}

export interface Feedback {
  questionType: number
  questionDesc: string
  feedbackImage?: FileRef[]
  linkPhone?: string
}

export interface ProfileServices {
  '/lh-comp/uws/persctr/user_inf/do_current_user_dtl_get': { request: Nothing, reply: UserProfile }
  '/lh-comp/uws/confctr/config': { request: Nothing, reply: WallpaperConfiguration }
  '/lh-comp/uws/confctr/save/version/type': { request: { useVersionType: Edition }, reply: Nothing }
  '/lh-comp/uws/persctr/feedback/do_pers_feed_back_save': { request: Feedback, reply: Nothing }
}
