import { afterAll, beforeAll, expect, it, vi } from 'vitest'
import { Code } from './engine/answers'
import { Gateway } from './engine/gateway'
import { handlers } from './handlers'
import { mainCompany, sampleAccounts, sampleUser } from './samples/people'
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
  return new Proxy({}, { get: () => value, has: () => true })
}

it.each<[string, unknown]>([
  ['nothing', undefined],
  ['null', null],
  ['a record', { a: {} }],
  ['a list of odd things', [null, -1, '', {}, ['x']]],
  ['a huge number', 1e308],
  ['a negative number', -1],
  ['yes', true],
  ['markup and quotes', `<img src=x onerror="alert('1')">'; DROP TABLE record; --`],
  ['the name of an inherited property', '__proto__'],
  ['an id that was never given out', '999999999'],
])('refuses or takes %s in every field of every path', async (_name, value) => {
  expect(await faultsWith(value)).toEqual([])
  expect(await service.call('/lh-comp/uws/ent_rbac/ent/default/user/role', {}, token), 'still in the company').toMatchObject({ code: 0 })
})

it('takes ids of records of another kind in every field of every path', async () => {
  const last = service.service.nextId()
  const faults = new Set<string>()
  for (let id = 10_001; id < last; id += Math.ceil(last / 150))
    for (const fault of await faultsWith(id)) faults.add(fault)
  expect([...faults]).toEqual([])
}, 60_000)

it('neither shows nor changes what belongs to another company or user, by any id', async () => {
  const rival = await rivalToken()
  const { entId } = mainCompany(service.service)
  const { userId } = sampleUser(service.service, 'creator')
  const owned = () => Object.entries(service.service.store).flatMap(([name, table]) => table.entries()
    .filter(([, row]) => ('entId' in row && row.entId === entId) || ('userId' in row && row.userId === userId))
    .map(([id, row]) => ({ name, id, row: JSON.stringify(row) })))

  const before = owned()
  const tried = before.filter(({ name, id }, index) => /^\d+$/.test(id) && before[index - 2]?.name !== name)
  const shown = new Set<string>()
  for (const path of Object.keys(handlers)) {
    // Some paths answer with what they were sent.
    if (await mentions(path, rival, '999999999')) continue
    for (const { name, id } of tried) if (await mentions(path, rival, id)) shown.add(`${path} shows ${name}`)
  }
  expect([...shown]).toEqual([])
  expect(owned()).toEqual(before)
}, 60_000)

/** Signs in somebody who leads a company of their own. */
async function rivalToken(): Promise<string> {
  const { store, nextId, transaction } = service.service
  const { userId } = sampleUser(service.service, 'alone')
  const company = mainCompany(service.service)
  const creator = store.members.find(member => member.entId === company.entId && member.roleCode === '0')!
  transaction(() => {
    const { entId } = store.companies.put({ ...company, entId: nextId(), enterpriseName: '松涛建设有限公司' })
    store.members.put({ ...creator, entUserId: nextId(), entId, userId, deptId: undefined })
    store.users.patch(userId, { currentEntId: entId, useVersionType: 2 })
  })
  return service.signIn(sampleAccounts.alone.mobile)
}

async function mentions(path: string, asker: string, id: string): Promise<boolean> {
  const { code, data } = await gateway.answer(path, asker, filledWith(Number(id)))
  return code === Code.DONE && new RegExp(`\\b${id}\\b`).test(JSON.stringify(data) ?? '')
}

/** Asks every path and names those that broke. */
async function faultsWith(value: unknown): Promise<string[]> {
  const log = vi.spyOn(console, 'error').mockReturnValue()
  const broken: string[] = []
  for (const path of Object.keys(handlers)) {
    const { code } = await gateway.answer(path, token, filledWith(value))
    if (code === Code.FAULT) broken.push(`${path}: ${String(log.mock.lastCall?.[1])}`)
  }
  log.mockRestore()
  return broken
}
