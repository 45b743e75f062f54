/*
 * Signs in a user who leads a second company, then calls the paths in `handlers`, apart from a few
 * slow ones, with ids of records that belong to the main company or the sample creator. Service
 * and gateway start once and are shared by the whole run. Each call happens inside a transaction
 * that is always rolled back, and a record counts as changed when its table no longer returns the
 * same row object. Faults are collected as sentences and compared with an empty list, so that one
 * run reports them together.
 */
import { afterAll, beforeAll, expect, it } from 'vitest'
import { Code, type Answer } from './engine/answers'
import { Gateway } from './engine/gateway'
import { handlers } from './handlers'
import { mainCompany, sampleAccounts, sampleUser } from './samples/people'
import { startTestService, type TestService } from './testing'

let service: TestService
let gateway: Gateway
beforeAll(async () => {
  service = await startTestService()
  gateway = new Gateway(service.service, handlers)
})
afterAll(() => service.stop())

it('neither shows nor changes records of another company or user, whatever ids are sent', async () => {
  const rival = await rivalToken()
  const { store, nextId, transaction } = service.service
  const { entId } = mainCompany(service.service)
  const { userId } = sampleUser(service.service, 'creator')
  // `intact` compares by identity with the row object held now, so a replaced or deleted row
  // counts as changed even if its fields look the same.
  const owned = Object.entries(store).flatMap(([name, table]) => table.entries()
    .filter(([, row]) => ('entId' in row && row.entId === entId) || ('userId' in row && row.userId === userId))
    .map(([id, row]) => ({ name, id, intact: () => table.get(id) === row })))
  // At most one record per table is tried: the first owned one, and only if its id is all digits.
  // Rows of a table stand next to each other in `owned`, so a new name marks the next table.
  const tried = owned.filter(({ name, id }, index) => /^\d+$/.test(id) && owned[index - 1]?.name !== name)

  /** Names what went wrong. Whatever the call wrote is undone, so that the next one meets the same records. */
  async function attempt(path: string, id: string, rest: string): Promise<string | undefined> {
    // The promise is kept here and awaited after the rollback, because the callback of the
    // transaction is synchronous.
    let answer: Promise<Answer> | undefined
    let changed: string | undefined
    const undo = new Error('undo')
    try {
      transaction(() => {
        answer = gateway.answer(path, rival, asking(id, rest))
        // Has to come before the throw: the rollback puts the old rows back, and nothing would
        // look changed any more.
        changed = tried.find(({ intact }) => !intact())?.name
        throw undo
      })
    } catch (error) {
      if (error !== undo) throw error
    }
    const { code, data } = await answer!
    if (changed) return `changes ${changed}`
    // The word boundaries keep id 12 from being found inside 123. `JSON.stringify` gives undefined
    // for an answer without data, hence the fallback.
    return code === Code.DONE && new RegExp(`\\b${id}\\b`).test(JSON.stringify(data) ?? '') ? 'shows it' : undefined
  }

  const faults = new Set<string>()
  // Those that draw captchas and QR codes name no record and take long.
  const paths = Object.keys(handlers).filter(path => !/captcha_img_get|qr\/code$|sumcode|vip_customer/.test(path))
  for (const path of paths) {
    // Flags choose branches, so both values are sent: a `dataStatus` of "1" follows a centre,
    // while "0" stops following it.
    for (const rest of ['0', '1']) {
      // Some paths answer with whatever they were sent.
      if (await attempt(path, String(nextId()), rest)) continue
      for (const { name, id } of tried) {
        const fault = await attempt(path, id, rest)
        if (fault) faults.add(`${path}, asked for one of ${name}, ${fault}`)
      }
    }
  }
  expect([...faults]).toEqual([])
  // Also proves that the rollbacks worked, and covers the owned records that were not sent as ids.
  expect(owned.filter(({ intact }) => !intact())).toEqual([])
}, 60_000)

/** A request whose ids are this one, and whose other plain fields hold `rest`. */
function asking(id: string, rest: string): object {
  // The order of the two tests matters. `projSecId` and `idList` give the id, `cityCodeList` gives
  // undefined, and `dataStatus` gives `rest`.
  return new Proxy({}, {
    get: (_, name) => (/ids?(list)?$/i.test(String(name)) ? id : /list|json|ary|img|file/i.test(String(name)) ? undefined : rest),
  })
}

/** Signs in somebody who leads a company of their own. */
async function rivalToken(): Promise<string> {
  const { store, nextId, transaction } = service.service
  const { userId } = sampleUser(service.service, 'alone')
  const company = mainCompany(service.service)
  const creator = store.members.find(member => member.entId === company.entId && member.roleCode === '0')!
  // The rival's company and membership are copies of the main company's with new ids, so they
  // differ from the real ones in ownership rather than in rights.
  transaction(() => {
    const { entId } = store.companies.put({ ...company, entId: nextId(), enterpriseName: '松涛建设有限公司' })
    store.members.put({ ...creator, entUserId: nextId(), entId, userId, deptId: undefined })
    store.users.patch(userId, { currentEntId: entId, useVersionType: 2 })
  })
  return service.signIn(sampleAccounts.alone.mobile)
}
