import { afterAll, beforeAll, expect, it } from 'vitest'
import { startTestService, type TestService } from '../testing'

const profile = '/lh-comp/uws/persctr/user_inf/do_current_user_dtl_get'

let service: TestService
beforeAll(async () => { service = await startTestService() })
afterAll(() => service.stop())

it('answers only to a token that is known and alive', async () => {
  const token = await service.signIn('13800000001')
  expect(await service.call(profile, {}, token)).toMatchObject({ code: 0, data: { nickName: '周以宁' } })
  expect(await service.call(profile, {})).toMatchObject({ code: 23007 })
  expect(await service.call(profile, {}, `${token}x`)).toMatchObject({ code: 23006 })

  service.service.clock.set(service.service.clock.now() + service.service.settings.accessTokenLife)
  expect(await service.call(profile, {}, token)).toMatchObject({ code: 23006 })
  service.service.clock.set(undefined)
})
