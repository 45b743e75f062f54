// @vitest-environment happy-dom
import axios, { AxiosError, type AxiosResponse, type InternalAxiosRequestConfig } from 'axios'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { version } from '@/package.json'
import { handOver } from '../above'
import { getToken, isTokenExpired, removeAuthData, setAuthData, startSignIn } from '../storage/sign-in-keys'
import { editMark } from '../stores/edit-marks'
import { answeredAt } from './last-answer'

/**
 * `vi.mock` is moved above the imports, so what its factories use must be made in `vi.hoisted`,
 * which is moved up as well. An ordinary constant wouldn't exist yet when the factory for
 * `ElMessage` runs.
 */
const { toasts, replace, close } = vi.hoisted(() => ({ toasts: [] as string[], replace: vi.fn(), close: vi.fn() }))
vi.mock('element-plus/es/components/message/index.mjs', () => ({
  ElMessage: Object.assign(({ message, onClose }: { message: string, onClose: () => void }) => {
    // A message counts as shown once its text is in `toasts`. It never closes by itself, but
    // `close()` must call `onClose`, since that is where `run-out.ts` forgets its standing
    // message.
    toasts.push(message)
    return { close: () => { close(); onClose() } }
  }, { warning: (message: string) => toasts.push(message) }),
}))
vi.mock('../router/router', () => ({ useRouter: () => ({ replace }), addRouteTables: () => {} }))

const REFRESH = '/lh-usrctr/pws/usrctr/user_session/do_refresh_token'
/** Sends a request while leaving, as the real `leaveCompany` does. */
const leaveCompany = vi.fn((): Promise<unknown> => post('/lh-comp/leave').catch(() => {}))
const confirm = vi.fn()

/** What the service received, and what it answers. */
interface Sent { url?: string, token: unknown, body: unknown }
let sent: Sent[] = []
let answer: (request: Sent) => unknown

// Records a request before answering it, so `sent` also holds those whose `answer` throws. Axios
// has turned plain objects into JSON by then, which is parsed again for comparison; a form arrives
// as an object. `answer` is looked up at each request, so a test can replace it between two of
// them.
axios.defaults.adapter = async (config: InternalAxiosRequestConfig) => {
  const body = typeof config.data === 'string' ? JSON.parse(config.data) : config.data
  const received = { url: config.url, token: config.headers['Access-Token'], body }
  sent.push(received)
  return { data: await answer(received), status: 200, statusText: 'OK', headers: {}, config }
}
// Imported only now: the stores import the request layer, which takes the adapter that is there at that time.
const { request } = await import('./request')
const { useUserStore } = await import('../stores/user')
const { useGraphicalStore } = await import('../stores/graphical')
// The store functions are handed over, not stores: each call then finds the Pinia that
// `beforeEach` has made active.
handOver({ confirm, leaveCompany, user: useUserStore, graphical: useGraphicalStore })

const post = (url: string, data?: object) => request({ url, method: 'post', data })
/**
 * By default the token lasts two hours from `crt` and the refresh token eight. Passing `undefined`
 * for `exp` keeps its default while `refreshExp` is changed.
 */
const keys = (name: string, exp = '12:00:00', refreshExp = '18:00:00') =>
  ({ token: name, refreshToken: `${name}-refresh`, crt: '2026-01-05 10:00:00', exp: `2026-01-05 ${exp}`, refreshExp: `2026-01-05 ${refreshExp}` })
/**
 * Four minutes of life are few enough for `isTokenExpired()` to report the token as expired from
 * the start, so the very next request renews it.
 */
const expiring = keys('old', '10:04:00')

// Only the clocks are faked: `Date` for expiry and `performance` for the pause between toasts.
// Timeouts stay real, so nothing that waits for one hangs.
vi.useFakeTimers({ toFake: ['Date', 'performance'] })

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  setActivePinia(createPinia())
  localStorage.clear()
  sent = []
  toasts.length = 0
  answer = () => ({ code: 0, message: '', data: {} })
})
// The pause between toasts is kept in module variables that outlive a test. Moving on by its full
// 3000 ms frees them, as a toast is dropped only while the time is below `free`. Clearing the
// mocks resets their calls but leaves `leaveCompany` its implementation.
afterEach(() => {
  vi.advanceTimersByTime(3000)
  vi.clearAllMocks()
})

// `data: 'x'` checks that a field of that name lands inside the record instead of replacing it,
// and `'forged'` that the client's own `termType` is written last and wins.
it('sends page and size at the top of the body and the rest inside "data"', async () => {
  await post('/lh-bidctr/uws/list', { projName: '滨江', pageNum: 1, data: 'x', termType: 'forged' })
  expect(sent).toEqual([{
    url: '/lh-bidctr/uws/list',
    token: undefined,
    body: { pageNum: 1, data: { projName: '滨江', data: 'x', termType: 'pc', vsCode: version } },
  }])
})

it('leaves an uploaded form as it is', async () => {
  setAuthData(keys('mine'))
  const form = new FormData()
  await post('/lh-usrctr/uws/usrctr/acc_inf/head_img_upload', form)
  expect(sent).toEqual([{ url: '/lh-usrctr/uws/usrctr/acc_inf/head_img_upload', token: 'mine', body: form }])
})

// Nothing is awaited before the check. An `await` in `request` on the way to the adapter, even of
// a plain string, would leave `sent` empty here.
it('sends a request that needs no new token within the same call, and doesn\'t wait until the page is drawn', () => {
  void post('/lh-comp/1')
  setAuthData(keys('mine'))
  void post('/lh-comp/2')
  expect(sent.map(({ token }) => token)).toEqual([undefined, 'mine'])
})

// The first request starts the renewal and the other four find the same promise in `renewal`. The
// refresh itself carries the refresh token as `Access-Token`, and the queries must survive
// although paths are compared without them.
it('refreshes the token once for five requests and sends them in their order', async () => {
  setAuthData(expiring)
  answer = ({ url }) => ({ code: 0, data: url === REFRESH ? keys('new') : {} })
  await Promise.all([1, 2, 3, 4, 5].map(number => post(`/lh-comp/${number}?a=1`)))
  expect(sent[0]).toMatchObject({ url: REFRESH, token: 'old-refresh', body: { data: { accessToken: 'old', refreshToken: 'old-refresh' } } })
  expect(sent.slice(1).map(({ url, token }) => [url, token])).toEqual([1, 2, 3, 4, 5].map(number => [`/lh-comp/${number}?a=1`, 'new']))
  expect(isTokenExpired()).toBe(false)
})

// The refusal with 801 is no Axios error, so `renew` falls back to the old token. `renewal` is
// emptied when it settles, which is why the third request starts a second refresh.
it('goes on with the old token when a refresh fails, and tries again next time', async () => {
  setAuthData(expiring)
  answer = ({ url }) => ({ code: url === REFRESH ? 801 : 0 })
  await Promise.all([post('/lh-comp/1'), post('/lh-comp/2')])
  await post('/lh-comp/3')
  expect(sent.map(({ url, token }) => [url, token])).toEqual([
    [REFRESH, 'old-refresh'], ['/lh-comp/1', 'old'], ['/lh-comp/2', 'old'],
    [REFRESH, 'old-refresh'], ['/lh-comp/3', 'old'],
  ])
})

const unanswered = () => { throw new AxiosError('no network') }
const unauthorized = (detail: string) => {
  throw new AxiosError('401', undefined, undefined, undefined, { status: 401, data: { detail } } as AxiosResponse)
}

it.each<[string, () => unknown]>([
  ['code 401', () => ({ code: 401 })],
  ['code 23001', () => ({ code: 23001 })],
  ['code 23006', () => ({ code: 23006 })],
  ['status 401', () => unauthorized('ended')],
])('sends requests that were refused by %s once more, after one refresh of the token for all', async (_, refuse) => {
  // This token hasn't expired by the clock, so both requests go out with it. The refusal makes
  // `tokenAfter` remove the expiry time, without which `liveToken` would return the same token
  // again.
  startSignIn(keys('old'))
  answer = ({ url, token }) => url === REFRESH ? { code: 0, data: keys('new') } : token === 'new' ? { code: 0 } : refuse()
  await Promise.all([post('/lh-comp/1', { a: 1 }), post('/lh-comp/2')])
  expect(sent.map(({ url, token }) => [url, token])).toEqual([
    ['/lh-comp/1', 'old'], ['/lh-comp/2', 'old'], [REFRESH, 'old-refresh'], ['/lh-comp/1', 'new'], ['/lh-comp/2', 'new'],
  ])
  expect(sent[3].body).toEqual(sent[0].body)

  // Now the renewed token is refused too. The request is repeated once, not in a loop, and the
  // second refusal ends the sign-in.
  sent = []
  answer = ({ url }) => url === REFRESH ? { code: 0, data: keys('newer') } : refuse()
  await expect(post('/lh-comp/1')).rejects.toThrow()
  expect(sent.map(({ url }) => url)).toEqual(['/lh-comp/1', REFRESH, '/lh-comp/1'])
  expect(getToken()).toBeUndefined()
})

it('doesn\'t end the sign-in where a gateway refuses a wrong password', async () => {
  startSignIn(keys('mine'))
  answer = () => unauthorized('Bad credentials')
  await expect(post('/lh-comp/1')).rejects.toThrow('401')
  expect([sent.length, getToken(), toasts]).toEqual([1, 'mine', ['认证失败']])
})

it.each([
  ['a sign-out', () => removeAuthData(), undefined],
  ['the next user', () => startSignIn(keys('next')), 'next'],
])('drops a new token that comes after %s, and the requests that waited for it', async (_, happens, stays) => {
  // The first round renews before sending, so only the refresh goes out: 0 + 1. In the second both
  // requests are sent and refused first: 2 + 1. Either way `happens` runs before the late keys
  // arrive, and they must not be stored.
  for (const [old, before] of [[expiring, 0], [keys('old'), 2]] as const) {
    startSignIn(old)
    sent = []
    answer = ({ url }) => {
      if (url === REFRESH) happens()
      return { code: url === REFRESH ? 0 : 23006, data: keys('late') }
    }
    const waiting = await Promise.allSettled([post('/lh-comp/1'), post('/lh-comp/2')])
    expect(waiting.map(({ status }) => status)).toEqual(['rejected', 'rejected'])
    expect(sent).toHaveLength(before + 1)
    expect([getToken(), toasts]).toEqual([stays, []])
  }
})

it('does not end a sign-in whose refresh got no answer', async () => {
  setAuthData(keys('old', '10:04:00'))
  // Five minutes outlast the token's four. Before that, `renew` would answer a lost network with
  // the old token, and the request would be sent.
  vi.setSystemTime(Date.now() + 5 * 60_000)
  answer = unanswered
  await expect(post('/lh-comp/1')).rejects.toThrow('no network')
  expect(sent.map(({ url }) => url)).toEqual([REFRESH])
  expect([getToken(), toasts]).toEqual(['old', ['网络开小差了~']])
})

it('doesn\'t tell the user of a failed request that the client has made by itself', async () => {
  for (const failure of [unanswered, () => ({ code: 801 })]) {
    answer = failure
    await expect(request({ url: '/lh-comp/1', method: 'post', quiet: true })).rejects.toThrow()
  }
  expect(toasts).toEqual([])
})

it.each<[string, () => unknown, string?]>([
  ['the service', () => ({ code: 23006 })],
  ['the client', () => ({ code: 0 }), '10:04:00'],
])('keeps unsaved work on display when %s finds the sign-in run out at a request that the client has made by itself', async (_, reply, refreshExp) => {
  const quietly = () => request({ url: '/lh-comp/1', method: 'post', quiet: true })
  const unsaved = editMark('/notices')
  unsaved.value = true
  startSignIn(keys('mine', undefined, refreshExp))
  answer = reply
  // Zero is a time that no real answer could set, so any change shows that a refusal was counted
  // as an answer.
  answeredAt.value = 0
  useGraphicalStore().lockStatus = true
  await expect(quietly()).rejects.toThrow()
  expect(toasts, 'behind a lock nobody can copy').toEqual([])
  useGraphicalStore().lockStatus = false
  // The second failure finds the message still standing and adds none.
  for (let time = 0; time < 2; time++) await expect(quietly()).rejects.toThrow()
  expect([getToken(), toasts]).toEqual(['mine', ['登录已过期，请先复制未保存的内容，再重新登录']])
  expect(answeredAt.value, 'nothing loads for a new day').toBe(0)

  // An accepted quiet request withdraws the message. Its `onClose` empties `standing`, so a later
  // run-out can be announced again.
  startSignIn(keys('again'))
  answer = () => ({ code: 0 })
  await quietly()
  expect(close).toHaveBeenCalledOnce()

  answer = reply
  // Either condition alone isn't enough to keep the sign-in: a request by the user ends it despite
  // unsaved work, and a quiet one ends it where nothing is unsaved.
  for (const [edited, ask] of [[true, () => post('/lh-comp/1')], [false, quietly]] as const) {
    startSignIn(keys('mine', undefined, refreshExp))
    setActivePinia(createPinia())
    unsaved.value = edited
    await expect(ask()).rejects.toThrow()
    expect(getToken()).toBeUndefined()
  }
})

// The first three cases were asked while signed in, so even code 0 is rejected. The last was asked
// while signed out and is rejected because it was refused; 1205 would otherwise show two messages
// and sign out the newcomer.
it.each([
  ['a refusal after a sign-out', 'mine', undefined, 401],
  ['an answer after a sign-out', 'mine', undefined, 0],
  ['a refusal after the next sign-in', 'mine', 'next', 1205],
  ['a refused attempt after somebody has signed in', undefined, 'next', 1205],
])('rejects without a message or consequence: %s', async (_, token, next, code) => {
  if (token) startSignIn(keys(token))
  answer = () => {
    if (next) startSignIn(keys(next))
    else removeAuthData()
    return { code, message: 'x' }
  }
  await expect(post('/lh-comp/1')).rejects.toThrow('has ended')
  expect([toasts, replace.mock.calls]).toEqual([[], []])
  expect(getToken()).toBe(next)
})

it('sends nothing when the sign-in can no longer be refreshed', async () => {
  setAuthData(keys('old', '10:04:00', '10:04:00'))
  await expect(post('/lh-comp/1')).rejects.toMatchObject({ name: 'RequestError', code: 100001 })
  expect(sent).toEqual([])
  expect(toasts).toEqual(['请重新登录'])
  expect(getToken()).toBeUndefined()
  expect(replace).toHaveBeenCalledWith('/login')
})

const ban = '账号已封禁，请联系客服400-800-1234'
// The ban notice calls `ElMessage.warning` directly and so isn't held back by the pause: 1205 and
// 28002 show two messages at once. A missing code becomes `NaN` and gets the default text.
it.each<[code: number | undefined, message: string, shown: string[], signsOut?: true]>([
  [1001, '标题过长', ['标题过长']],
  [1001, '', ['网络开小差了~']],
  [401, '', ['请登录'], true],
  [403, 'x', ['权限不足，请联系企业管理员操作']],
  [801, 'x', ['服务不可用，请稍后重试']],
  [26000, 'x', ['服务不能访问，请稍后重试']],
  [1205, '', ['账户已禁用', ban], true],
  [28002, 'x', ['网络开小差了~', ban], true],
  [1201, 'x', ['网络开小差了~'], true],
  [1203, 'x', ['网络开小差了~'], true],
  [23001, 'x', ['登录过期，请重新登录'], true],
  [23006, 'x', ['登录过期，请重新登录'], true],
  [23007, 'x', ['请登录'], true],
  [901, '余额不足', ['余额不足']],
  [2003, 'x', ['网络开小差了~']],
  [undefined, 'x', ['网络开小差了~']],
])('rejects code %s with "%s" and says %s', async (code, message, shown, signsOut) => {
  setAuthData(keys('mine'))
  answer = () => ({ code, message })
  await expect(post('/lh-comp/1')).rejects.toThrow(message)
  expect(toasts).toEqual(shown)
  expect(getToken()).toBe(signsOut ? undefined : 'mine')
})

it('logs a refusal with its path, without what was asked', async () => {
  answer = () => ({ code: 1001, message: '标题过长' })
  await expect(post('/lh-comp/1?title=x')).rejects.toThrow()
  expect(console.warn).toHaveBeenCalledWith('[request error]:', '/lh-comp/1', 1001, '标题过长')
})

it('hands on refusals that callers deal with themselves, and shows the words of some', async () => {
  answer = () => ({ code: 20000, message: '请完成验证' })
  expect(await post('/lh-comp/1')).toMatchObject({ code: 20000 })
  answer = () => ({ code: 12301, message: '验证码错误' })
  expect(await post('/lh-comp/1')).toMatchObject({ code: 12301 })
  expect(toasts).toEqual(['验证码错误'])
})

it('shows one toast in three seconds', async () => {
  answer = () => ({ code: 403 })
  const refused = () => post('/lh-comp/1').catch(() => {})
  await Promise.all([refused(), refused()])
  expect(toasts).toHaveLength(1)
  vi.advanceTimersByTime(3000)
  await refused()
  expect(toasts).toHaveLength(2)
})

it('leaves the company only once when it refuses a former member more than once, and asks what to do when the storage is full', async () => {
  answer = () => ({ code: 22000 })
  await expect(post('/lh-comp/1')).rejects.toThrow()
  // Leaving sends a request that is refused with 22000 as well. Waiting for it ensures that this
  // second refusal has been handled before the calls are counted.
  await leaveCompany.mock.results[0].value
  expect(leaveCompany).toHaveBeenCalledOnce()
  answer = () => ({ code: 22002 })
  await expect(post('/lh-comp/1')).rejects.toThrow()
  expect(confirm).toHaveBeenCalledOnce()
  expect(toasts).toEqual([])
})
