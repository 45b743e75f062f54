/*
 * Sends odd values to every path in `handlers` through a `Gateway` and expects that none ends in a
 * fault. The tests share one service and one signed-in token, so what an earlier request wrote is
 * still there for later ones.
 */
import { afterAll, beforeAll, expect, it, vi } from 'vitest'
import { Code } from './engine/answers'
import { Gateway } from './engine/gateway'
import { handlers } from './handlers'
import { startTestService, type TestService } from './testing'

let service: TestService
let gateway: Gateway
let token: string
beforeAll(async () => {
  service = await startTestService()
  gateway = new Gateway(service.service, handlers)
  token = await service.signIn('13800000001')
})
afterAll(() => service.stop())

/** A request that holds the value under every name a handler may ask for. */
function filledWith(value: unknown): object {
  // `has` makes `in` checks succeed too, but listing the keys still gives none, as the target is
  // empty.
  return new Proxy({}, { get: () => value, has: () => true })
}

it.each<[string, unknown]>([
  ['nothing', undefined],
  ['null', null],
  ['a record', { a: {} }],
  ['a list of odd things', [null, -1, '', {}, ['x']]],
  ['a huge number', 1e308],
  ['a negative number', -1],
  ['the value true', true],
  ['markup and quotes', `<img src=x onerror="alert('1')">'; DROP TABLE record; --`],
  ['the name of an inherited property', '__proto__'],
  ['an id that was never given out', '999999999'],
])('answers or refuses a request to any path, and never crashes, with %s in every field', async (_name, value) => {
  expect(await faultsWith(value)).toEqual([])
  expect(await service.call('/lh-comp/uws/ent_rbac/ent/default/user/role', {}, token), 'still in the company').toMatchObject({ code: 0 })
})

it('never crashes on a request whose fields hold the id of a record of another kind', async () => {
  const last = service.service.nextId()
  const faults = new Set<string>()
  // Takes samples instead of every id: with `last` at 12000 the step is 200, so 10001, 10201 and
  // so on up to 11801.
  for (let id = 10_001; id < last; id += Math.ceil(last / 60))
    for (const fault of await faultsWith(id)) faults.add(fault)
  expect([...faults]).toEqual([])
}, 60_000)

/** Asks every path and names those that broke. */
async function faultsWith(value: unknown): Promise<string[]> {
  const log = vi.spyOn(console, 'error').mockReturnValue()
  const broken: string[] = []
  for (const path of Object.keys(handlers)) {
    const { code } = await gateway.answer(path, token, filledWith(value))
    // A refusal has another code and passes. For a fault, `answer` logs the path and then the
    // error, so index 1 of the last call is its cause.
    if (code === Code.FAULT) broken.push(`${path}: ${String(log.mock.lastCall?.[1])}`)
  }
  log.mockRestore()
  return broken
}
