/*
 * Signs in a client whose QR code is scanned and confirmed elsewhere. The client fetches a token,
 * then polls its status until that is 3 and the keys come along.
 */
import { randomBytes } from 'node:crypto'
import type { AppQrServices } from '@/contract/accounts/sign-in'
import type { Handlers } from '../../engine/gateway'
import { required, text } from '../../engine/read'
import { completeSignIn } from './sign-in'

export const appQr: Handlers<keyof AppQrServices> = {
  '/lh-usrctr/pws/usrctr/qr/login/code': ({ request, store, clock, settings }) => {
    const now = clock.now()
    store.appQrs.removeWhere(qr => qr.end <= now)
    const { qrToken } = store.appQrs.put({
      qrToken: randomBytes(18).toString('base64url'),
      deviceId: required(request.deviceId, '设备编号', 100),
      qrStatus: 1,
      end: now + settings.appQrLife,
    })
    return { qrToken }
  },

  '/lh-usrctr/pws/usrctr/qr/login/code/status': ({ request, ...service }) => {
    const { store, clock } = service
    const qr = store.appQrs.get(text(request.qrToken))
    // Unknown, expired and foreign codes all look the same to the caller.
    if (!qr || qr.deviceId !== text(request.deviceId) || qr.end <= clock.now()) return { qrStatus: 0 }
    if (qr.qrStatus !== 3) return { qrStatus: qr.qrStatus }
    // Removed before the keys are issued, so a confirmed code signs in once.
    store.appQrs.remove(qr.qrToken)
    return { qrStatus: 3, loginData: completeSignIn(service, store.users.get(qr.userId)!) }
  },
}
