/*
 * Signs in against a test service and checks which code an access or refresh token gets as the
 * clock moves on. The tests share one service and its clock, so each sets the clock back at its
 * end for whatever runs next.
 */
import { afterAll, beforeAll, expect, it } from 'vitest'
import { startTestService, type TestService } from '../testing'

const profile = '/lh-comp/uws/persctr/user_inf/do_current_user_dtl_get'

let service: TestService
beforeAll(async () => { service = await startTestService() })
afterAll(() => service.stop())

it('answers only to a token that is known and hasn\'t expired', async () => {
  const token = await service.signIn('13800000001')
  expect(await service.call(profile, {}, token)).toMatchObject({ code: 0, data: { nickName: '周以宁' } })
  expect(await service.call(profile, {})).toMatchObject({ code: 23007 })
  expect(await service.call(profile, {}, `${token}x`)).toMatchObject({ code: 23006 })

  // A token is dead at its end and not just after it, so moving on by exactly its life is enough.
  service.service.clock.set(service.service.clock.now() + service.service.settings.accessTokenLife)
  expect(await service.call(profile, {}, token)).toMatchObject({ code: 23006 })
  service.service.clock.set(undefined)
})

it('renews a sign-in by its refresh token, which soon after no longer works', async () => {
  const { clock, settings } = service.service
  const refresh = (refreshToken: string) =>
    service.call('/lh-usrctr/pws/usrctr/user_session/do_refresh_token', { accessToken: '', refreshToken })
  const { data: first } = await service.call('/lh-usrctr/pws/usrctr/pwd_loginflow/do_login', { loginCode: '13800000001', loginPwd: settings.samplePassword })
  if (!('token' in first)) throw new Error('Not signed in')

  const { data: second } = await refresh(first.refreshToken)
  // Using a refresh token shortens its life but doesn't remove it, so a second use shortly
  // afterwards still succeeds.
  expect((await refresh(first.refreshToken)).code, 'another window').toBe(0)
  expect((await service.call(profile, {}, first.token)).code, 'calls under way').toBe(0)
  expect((await refresh(first.token)).code, 'no refresh token').toBe(23001)

  clock.set(clock.now() + settings.usedRefreshTokenLife)
  expect((await refresh(first.refreshToken)).code).toBe(23001)
  // The second token was never used, so its end was not brought forward.
  expect((await refresh(second.refreshToken)).code).toBe(0)
  clock.set(undefined)
})
