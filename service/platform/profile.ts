import type { ProfileServices } from '@/contract/platform/profile'
import { headImage } from '../accounts/users'
import type { Handlers } from '../engine/gateway'
import { number } from '../engine/read'
import type { PlatformUnanswered } from './handlers'

export const profile: Handlers<Exclude<keyof ProfileServices, PlatformUnanswered>> = {
  '/lh-comp/uws/persctr/user_inf/do_current_user_dtl_get': (call) => {
    const user = call.store.users.get(call.viewer.userId)!
    return {
      userId: user.userId,
      nickName: user.nickName,
      headImg: headImage(call, user.userId),
      bindPhone: user.bindPhone,
      bindEmail: user.bindEmail ?? '',
      bindWechat: user.bindWechat ?? '',
      belonRegionCode: user.belonRegionCode ?? '',
      belonRegionFullName: '',
      dataCtime: user.dataCtime,
    }
  },

  '/lh-comp/uws/confctr/config': ({ store, viewer }) => ({
    useVersionType: store.users.get(viewer.userId)!.useVersionType,
  }),

  '/lh-comp/uws/confctr/save/version/type': ({ request, store, viewer }) => {
    store.users.patch(viewer.userId, { useVersionType: number(request.useVersionType) === 2 ? 2 : 1 })
  },
}
