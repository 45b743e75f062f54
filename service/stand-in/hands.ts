/*
 * Plays the parts outside the service that sign-in, account binding and certification wait for.
 * `/state` lists what is open at the moment, and the other routes act on it: confirm an app code,
 * scan or bind with WeChat, decide a certification. They write to the same store that the service
 * reads. Changes run in a transaction, so the checks and the writes of one action belong together.
 */
import type { FastifyInstance } from 'fastify'
import { randomBytes } from 'node:crypto'
import { toDataURL } from 'qrcode'
import { userByPhone } from '../accounts/users'
import { decideCertification } from '../companies/certification'
import { found, refuse } from '../engine/answers'
import { formatTime } from '../engine/clock'
import { flag, required, text } from '../engine/read'
import type { Service } from '../service'

/** Identities that no account has yet. */
const newIdentities = ['wx-new-1', 'wx-new-2']

/** What a phone, the mobile app, WeChat and a reviewer would do. */
export function hands(server: FastifyInstance, service: Service) {
  const { store, clock, settings, transaction } = service

  server.get('/state', () => {
    // Taken once, so that all lists are judged by the same moment.
    const now = clock.now()
    // Used or expired sign-in codes stay listed with `good` false, whereas finished or expired QR
    // codes drop out. Once a new identity is bound, it moves from the unbound ones to the users
    // and appears under the account's nickname.
    return {
      codes: store.codes.filter(sent => Boolean(sent.code)).reverse()
        .map(({ target, flow, code, sentAt, used, end }) => ({ target, flow, code, sentAt: formatTime(sentAt), good: !used && end > now })),
      appQrs: store.appQrs.filter(qr => qr.qrStatus !== 3 && qr.end > now),
      wechatCodes: store.wechatCodes.filter(({ openId, end }) => !openId && end > now).reverse().map(({ code }) => code),
      users: store.users.all().map(({ bindPhone, nickName }) => ({ bindPhone, nickName })),
      identities: [
        ...store.users.filter(user => Boolean(user.wxOpenId)).map(({ wxOpenId, nickName }) => ({ openId: wxOpenId, name: nickName })),
        ...newIdentities.filter(openId => !store.users.find(user => user.wxOpenId === openId)).map(openId => ({ openId, name: '未绑定的微信' })),
      ],
      certifications: store.certifications.filter(each => each.auditStepStatus === 0)
        .map(({ certId, texts }) => ({ certId, entName: texts.entName, legalName: texts.legalName })),
    }
  })

  /** The app scans the code first; naming an account then confirms it. */
  server.post<{ Body: { qrToken?: string, mobile?: string } }>('/app', ({ body }) => transaction(() => {
    const { qrToken, end } = found(store.appQrs.get(body.qrToken), '二维码不存在')
    // A code is dead at the very moment of `end`, matching the `end > now` by which `/state` lists
    // it.
    if (end <= clock.now()) return refuse('二维码已过期')
    // Status 2 means scanned and 3 confirmed. A call that already names a phone number goes
    // straight to 3.
    if (!body.mobile) return store.appQrs.patch(qrToken, { qrStatus: 2 })
    // Looked up before the patch, so an unknown number leaves the code as it was.
    const { userId } = found(userByPhone(service, body.mobile), '该手机号未注册')
    return store.appQrs.patch(qrToken, { qrStatus: 3, userId })
  }))

  /** WeChat shows a code, and learns whether it has been scanned. */
  server.post('/wechat/code', async () => {
    // Twelve random bytes give a code of 24 hex digits. The transaction ends before the picture is
    // drawn, since its work is synchronous and drawing is not.
    const { code } = transaction(() => store.wechatCodes.put({ code: randomBytes(12).toString('hex'), end: clock.now() + settings.codeLife }))
    return { code, picture: await toDataURL(`${service.address()}/stand-in/`, { margin: 0, width: 300 }) }
  })
  server.get<{ Params: { code: string } }>('/wechat/code/:code', ({ params }) => {
    const shown = store.wechatCodes.get(params.code)
    // An unknown code counts as expired, so a client that keeps asking gets an ordinary answer.
    return { scanned: Boolean(shown?.openId), expired: !shown || shown.end <= clock.now() }
  })

  server.post<{ Body: { code?: string, openId?: string } }>('/wechat/scan', ({ body }) => transaction(() => {
    const { code, openId, end } = found(store.wechatCodes.get(body.code), '二维码不存在')
    // The stored `openId` marks a code as scanned, so a second scan is refused even within its
    // lifetime.
    if (openId || end <= clock.now()) return refuse('二维码已失效')
    store.wechatCodes.patch(code, { openId: required(body.openId, '微信身份', 100) })
    return {}
  }))

  /** `sign` comes from the QR code that binds an account. */
  server.post<{ Body: { openId?: string, sign?: string } }>('/wechat/bind', ({ body }) => transaction(() => {
    const wxOpenId = required(body.openId, '微信身份', 100)
    const shown = store.codes.get(body.sign)
    // A code that is missing, used, expired or meant for another flow makes the condition falsy,
    // and all four get the same message.
    const { userId, sign } = found(shown?.flow === 'wechatBinding' && !shown.used && shown.end > clock.now() && shown, '二维码已失效')
    // Keeps one WeChat identity from belonging to two accounts. It comes before the code is marked
    // as used, so after this refusal the code still works for another identity.
    if (store.users.find(user => user.wxOpenId === wxOpenId)) return refuse('该微信已绑定其他账号')
    store.codes.patch(sign, { used: true })
    store.users.patch(userId, { wxOpenId })
    return {}
  }))

  server.post<{ Body: { certId?: number, passed?: boolean, reason?: string } }>('/certification', ({ body }) => transaction(() => {
    // No reason means approval. A rejection without text therefore gets a default reason;
    // otherwise an empty one could be mistaken for a pass.
    decideCertification(service, body.certId, flag(body.passed) ? undefined : text(body.reason) || '资料不符合要求')
    return {}
  }))
}
