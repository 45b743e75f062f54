// @vitest-environment happy-dom
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { VERSION_ENT, VERSION_PERSONAL } from '../constants/editions'
import { useGraphicalStore } from './graphical'
import { useUserStore } from './user'

/**
 * Mock factories run before the module's own constants are set, so the functions they hand out
 * must be hoisted as well.
 */
const account = vi.hoisted(() => ({ obtainVerificationCode: vi.fn(), unlockByCode: vi.fn() }))
vi.mock('../api/account', () => account)
const skins = vi.hoisted(() => ({ getSkinSettings: vi.fn(), skinOperation: vi.fn() }))
vi.mock('../api/skins', () => skins)
const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:page', component: {} }] })
// The router is read only when useRouter is called, by which time the constant above has its
// value.
vi.mock('../router/router', () => ({ useRouter: () => router }))

let graphical: ReturnType<typeof useGraphicalStore>
beforeEach(() => {
  // The store reads the lock and the last wallpapers from localStorage while it is set up, so this
  // has to come before it is created.
  localStorage.clear()
  setActivePinia(createPinia())
  graphical = useGraphicalStore()
})

it('doesn\'t lead "back" to the lock screen once it is unlocked', async () => {
  await router.push('/before')
  await router.push('/left?id=1')
  // Locking replaces /left by /lock and unlocking replaces it again, so the history holds just
  // /before and /left.
  await graphical.lockPage()
  expect(router.currentRoute.value.path).toBe('/lock')
  await graphical.unlockPage()
  expect(router.currentRoute.value.fullPath).toBe('/left?id=1')
  router.back()
  // Going back returns no promise, so the test polls for the new address.
  await vi.waitFor(() => expect(router.currentRoute.value.path).toBe('/before'))
})

it('unlocks with the last code that was sent, whatever was refused since', async () => {
  account.obtainVerificationCode.mockResolvedValueOnce({ code: 0, data: { sendStatus: 1, expiredTime: 'later', sign: 'good' } })
  // The second call comes while the first is unanswered and gets the same promise.
  await Promise.all([graphical.obtainVerificationCode(), graphical.obtainVerificationCode()])
  expect(account.obtainVerificationCode).toHaveBeenCalledTimes(1)
  const wait = graphical.smsSendingTime

  // Neither answer has sendStatus 1, so the sign, the expiry and the waiting time of the first
  // code must stay.
  for (const data of [null, { sendStatus: 3 }]) {
    account.obtainVerificationCode.mockResolvedValueOnce({ code: 12301, data })
    await graphical.obtainVerificationCode()
  }
  // Any status but 1 leaves the client locked; what matters here is what is sent.
  account.unlockByCode.mockResolvedValue({ code: 0, data: { unlockStatus: 3 } })
  await graphical.smsCodeUnlock({ smsCode: '123456' })
  expect(account.unlockByCode).toHaveBeenCalledWith({ smsCode: '123456', smsCodeSign: 'good', smsCodeExpiredTime: 'later' })
  expect(graphical.smsSendingTime).toBe(wait)
})

it('keeps what the user has chosen while the configuration was on its way', async () => {
  const user = useUserStore()
  user.$patch({ token: 'in', belongVersion: VERSION_ENT })
  const picture = (url: string) => ({ wpUrl: { url } })
  skins.getSkinSettings.mockResolvedValue({ code: 0, data: { useVersionType: VERSION_ENT, wp: picture('old'), lockWp: picture('lock') } })
  // Not awaited, so that the changes below fall between the request and its answer. The store has
  // noted the old edition and pictures by now.
  const loading = graphical.getWallpaperConfiguration()
  user.belongVersion = VERSION_PERSONAL
  graphical.homepageBg = 'new'
  await loading
  // The edition and the homepage differ from what was noted, so the answer leaves them alone. The
  // lock picture is unchanged and takes the configured one.
  expect([user.belongVersion, graphical.homepageBg, graphical.lockBg]).toEqual([VERSION_PERSONAL, 'new', 'lock'])
})

it('shows the picture that was chosen last, not the one that was answered last', async () => {
  // Replaced by the resolver of the first request, which lets the test answer it after the second.
  let answer = (_reply: object) => {}
  skins.skinOperation.mockReturnValueOnce(new Promise(resolve => answer = resolve)).mockResolvedValueOnce({ code: 0 })
  const first = graphical.setHomepageWallpaper({ id: 1, src: 'first' })
  await graphical.setHomepageWallpaper({ id: 2, src: 'second' })
  // The first call holds number 1 while the newest is 2, so its late answer changes nothing.
  answer({ code: 0 })
  await first
  expect(graphical.homepageBg).toBe('second')
})
