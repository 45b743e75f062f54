// @vitest-environment happy-dom
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { handOver } from '../above'
import { readLocal } from '../storage/local'
import { getToken } from '../storage/sign-in-keys'
import { useGraphicalStore } from './graphical'
import { useMessageStore } from './message'
import { useUserStore } from './user'

/**
 * Vitest moves `vi.mock` above the imports. What its factories use has to be hoisted too, or it
 * wouldn't exist yet when they run.
 */
const { replace, account } = vi.hoisted(() => ({
  replace: vi.fn(),
  account: {
    loginByPwd: vi.fn(), loginBySms: vi.fn(), registerBySms: vi.fn(), bindNewAccount: vi.fn(),
    checkQrcodeStatus: vi.fn(), scanWeChatQrCodeToLogIn: vi.fn(),
    getUserInfo: vi.fn(), getEnterpriseListByCurUser: vi.fn(), switchVersions: vi.fn(),
  },
}))
vi.mock('../api/account', () => account)
vi.mock('../api/roles', () => ({ getUserRole: async () => ({ code: 0, data: { bidRoleCode: '1000', userGroupList: [] } }) }))
const getSkinSettings = vi.hoisted(() => vi.fn())
vi.mock('../api/skins', () => ({ getSkinSettings }))
vi.mock('../router/router', () => ({ useRouter: () => ({ replace }), addRouteTables: () => {} }))

// `afterLogin` gets the graphical store through `above()`, so this has to be handed over before a
// sign-in.
handOver({ confirm: () => {}, leaveCompany: async () => {}, user: useUserStore, graphical: useGraphicalStore })

const keys = { token: 'mine', refreshToken: 'r', crt: '2026-01-05 10:00:00', exp: '2026-01-05 12:00:00', refreshExp: '2026-01-06 10:00:00' }
/**
 * `dftStatus` 1 makes it the current company, while `auditStepStatus` 0 keeps it out of
 * `enterpriseList`, which takes only companies with 1.
 */
const company = { entId: 3, enterpriseName: '鹿溪建工', realName: '周以宁', auditStepStatus: 0, dftStatus: 1 }

let user: ReturnType<typeof useUserStore>
// The store reads the token and the edition as it is created, so storage is emptied first. Timers
// are fake because `afterLogin` waits 100 ms before it opens the choice of edition.
beforeEach(() => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  localStorage.clear()
  setActivePinia(createPinia())
  user = useUserStore()
  account.getUserInfo.mockResolvedValue({ code: 0, data: { userId: 7, nickName: '以宁', bindPhone: '13800000001', headImg: {} } })
  account.getEnterpriseListByCurUser.mockResolvedValue({ code: 0, data: [] })
  account.switchVersions.mockResolvedValue({ code: 0 })
  getSkinSettings.mockResolvedValue({ code: 0, data: { useVersionType: 2 } })
})

const sms = { mobile: '13800000001', smsCode: '1', smsCodeSign: 's', smsCodeExpiredTime: '' }
// Each row has the service, its data with keys, and the action. The app nests its keys in
// `loginData` and counts only with `qrStatus` 3; WeChat has them beside a `status` that must be 1.
it.each([
  ['a password', account.loginByPwd, keys, () => user.loginByPwd({ loginCode: '13800000001', loginPwd: 'x' })],
  ['a code', account.loginBySms, keys, () => user.loginBySms(sms)],
  ['a registration', account.registerBySms, keys, () => user.registerBySms({ ...sms, loginPwd: 'x' })],
  ['a bound phone', account.bindNewAccount, keys, () => user.bindWxAccount(sms)],
  ['the app', account.checkQrcodeStatus, { qrStatus: 3, loginData: keys }, () => user.loginByQrcode({ deviceId: 'd', qrToken: 'q' })],
  ['WeChat', account.scanWeChatQrCodeToLogIn, { status: 1, openId: 'o', ...keys }, () => user.loginByWechatCode({ ifcBindAppId: 'a', code: 'c' })],
])('signs in by %s, but only when the service answers with a token', async (_, service, data, signIn) => {
  service.mockResolvedValue({ code: 12301, data: {} })
  await signIn()
  expect([user.isLogin, getToken()]).toEqual([false, undefined])
  service.mockResolvedValue({ code: 0, data })
  await signIn()
  // `signIn` doesn't wait for `successLogin`, but that sets and stores the token before its first
  // `await`, so both can be read at once.
  expect([user.isLogin, getToken()]).toEqual([true, 'mine'])
  // Loading goes on after the action has returned. Waiting for its end keeps it from running into
  // the next row.
  await vi.waitFor(() => expect(document.querySelector('.window-cover')).toBeNull())
})

// With `status` 3 no keys are taken and the count of sign-ins stays the same, which is the
// condition for storing `openId`.
it('remembers the WeChat identity that has no account yet', async () => {
  account.scanWeChatQrCodeToLogIn.mockResolvedValue({ code: 0, data: { status: 3, openId: 'o' } })
  await user.loginByWechatCode({ ifcBindAppId: 'a', code: 'c' })
  expect([user.isLogin, user.tempOpenId]).toEqual([false, 'o'])
})

it('opens the desktop for a user without companies, and the choice of edition for others', async () => {
  await user.successLogin(keys)
  expect(replace).toHaveBeenLastCalledWith('/desktop')
  expect(account.switchVersions).toHaveBeenCalledWith(1)
  // Without a company no roles are asked for, so the role code is -1 and the name falls back to
  // the nickname. The empty `headImg` leads to the default avatar.
  expect(user).toMatchObject({ belongVersion: 1, bidRoleCode: -1, userName: '以宁', userInfo: { privacyMobile: '138****0001' } })
  expect(user.userInfo.avatar).toBeTruthy()

  account.getEnterpriseListByCurUser.mockResolvedValue({ code: 0, data: [company] })
  // Awaiting this would hang: it ends only after the 100 ms that the next line lets pass.
  void user.successLogin(keys)
  await vi.advanceTimersByTimeAsync(100)
  expect(replace).toHaveBeenLastCalledWith('/switch-version')
  expect(user).toMatchObject({ belongVersion: 2, bidRoleCode: '1000', userName: '周以宁', enterpriseList: [], enterpriseInfo: company })
  expect(readLocal('CUR_ENTERPRISE')).toEqual(company)
})

// The wallpaper is loaded in one `Promise.all` with profile and companies. Its failure is caught
// on its own, or it would skip the change of page.
it('signs in also where the wallpaper can\'t be loaded', async () => {
  getSkinSettings.mockRejectedValue(new Error('lost'))
  await user.successLogin(keys)
  expect(replace).toHaveBeenLastCalledWith('/desktop')
})

it('keeps the newest profile when an older answer comes late', async () => {
  let late = (_: object) => {}
  // The first question stays open until `late` is called; the second gets the default answer and
  // is by then the newest.
  account.getUserInfo.mockReturnValueOnce(new Promise(resolve => late = resolve))
  const before = user.getUserInfo()
  await user.getUserInfo()
  late({ code: 0, data: { userId: 7, nickName: '旧名', bindPhone: '13800000001', headImg: {} } })
  await before
  expect(user.nickName).toBe('以宁')
})

it('keeps the company that was asked for last, and takes no rights over from another one', async () => {
  const of = (entId: number) => ({ code: 0, data: [{ ...company, entId }] })
  let late = (_: object) => {}
  account.getEnterpriseListByCurUser.mockReturnValueOnce(new Promise(resolve => late = resolve)).mockResolvedValueOnce(of(4))
  const first = user.getEnterpriseInfo()
  await user.getEnterpriseInfo()
  // The late caller still gets its list, but company 3 isn't stored. As it differs from the
  // current 4, no roles are asked for either, and those of 4 stay.
  late(of(3))
  await first
  expect([user.enterpriseInfo.entId, user.bidRoleCode]).toEqual([4, '1000'])
  user.setEnterpriseInfo(of(5).data[0] as never)
  expect(user.bidRoleCode).toBe(-1)
})

// The columns are edition, company chosen here, and the expected `entId` and `changedTo`. The
// client starts with company 3 while the service names 4. Only in edition 2 and without a choice
// does 3 stay, with 4 noted in `changedTo`.
it.each([
  ['asks before it follows', 2, undefined, 3, 4],
  ['follows in the personal edition', 1, undefined, 4, undefined],
  ['follows where the user has chosen it here', 2, 4, 4, undefined],
] as const)('learns of a change to another company, and %s', async (_, belongVersion, chosen, entId, changedTo) => {
  user.$patch({ belongVersion, enterpriseInfo: company as never })
  account.getEnterpriseListByCurUser.mockResolvedValue({ code: 0, data: [{ ...company, dftStatus: 0 }, { ...company, entId: 4 }] })
  await user.getEnterpriseInfo(chosen && { entId: chosen } as never)
  expect([user.enterpriseInfo.entId, user.changedTo?.entId]).toEqual([entId, changedTo])
})

it('forgets the rights in a company when its user is no member any more, and everything at a sign-out', async () => {
  account.getEnterpriseListByCurUser.mockResolvedValueOnce({ code: 0, data: [company] })
  void user.successLogin(keys)
  await vi.advanceTimersByTimeAsync(100)
  // The single answer with a company is used up, so this one is empty: `workFor({})` changes
  // `entId` from 3 to `undefined`, which drops roles and company name.
  await user.getEnterpriseInfo()
  expect([user.bidRoleCode, user.containEnterprises]).toEqual([-1, false])
  useMessageStore().tabs[0].unread = 3
  // `logout` resets only the user store itself; the messages have to follow from the change of
  // user.
  await user.logout()
  expect([user.isLogin, user.userId, getToken(), useMessageStore().unread]).toEqual([false, undefined, undefined, false])
  expect(replace).toHaveBeenLastCalledWith('/login')
})
