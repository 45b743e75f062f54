/*
 * Serves the caller's own settings: personal details, the edition in use with its two wallpapers,
 * and the feedback form. The user comes from self or from viewer.userId in each handler and is not
 * read from the request, so a call reads and changes only the caller's own data.
 */
import type { ProfileServices } from '@/contract/platform/profile'
import { headImage, self } from '../accounts/users'
import type { Handlers } from '../engine/gateway'
import { number, required, text } from '../engine/read'
import { regionFullName } from './reference/regions'
import { ownerOf } from './uploads'
import { showWallpaper } from './wallpapers'

export const profile: Handlers<keyof ProfileServices> = {
  '/lh-comp/uws/persctr/user_inf/do_current_user_dtl_get': (call) => {
    const user = self(call)
    return {
      userId: user.userId,
      nickName: user.nickName,
      headImg: headImage(call, user.userId),
      bindPhone: user.bindPhone,
      bindEmail: user.bindEmail ?? '',
      bindWechat: user.bindWechat ?? '',
      belonRegionCode: user.belonRegionCode ?? '',
      belonRegionFullName: regionFullName(user.belonRegionCode),
      dataCtime: user.dataCtime,
    }
  },

  '/lh-comp/uws/confctr/config': (call) => {
    const { useVersionType, wpId, lockWpId } = self(call)
    return { useVersionType, wp: showWallpaper(call, wpId), lockWp: showWallpaper(call, lockWpId) }
  },

  '/lh-comp/uws/confctr/save/version/type': ({ request, store, viewer }) => {
    // Whatever is not read as 2 is stored as 1, so this handler writes no third value. ownerOf in
    // uploads.ts compares the field with 2 to decide whether a file belongs to the company.
    store.users.patch(viewer.userId, { useVersionType: number(request.useVersionType) === 2 ? 2 : 1 })
  },

  '/lh-comp/uws/persctr/feedback/do_pers_feed_back_save': (call) => {
    const { request, store, clock, files, nextId, viewer } = call
    // The pictures are resolved for the same kind of owner that storeUpload keeps them under, so
    // the edition in use matters both when uploading and when saving.
    store.feedbacks.put({
      feedbackId: nextId(),
      userId: viewer.userId,
      questionType: number(request.questionType) ?? 1,
      questionDesc: required(request.questionDesc, '问题描述', 5000),
      feedbackImage: files.references(request.feedbackImage, ownerOf(call)),
      linkPhone: text(request.linkPhone, 50),
      time: clock.text(),
    })
  },
}
