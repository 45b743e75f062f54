import { request } from 'node:http'
import { afterAll, beforeAll, expect, it } from 'vitest'
import { startTestService, type TestService } from '../testing'

const path = '/lh-comp/uws/ent/memo/save'
let service: TestService
let token: string
beforeAll(async () => {
  service = await startTestService()
  token = await service.signIn('13800000001')
})
afterAll(() => service.stop())

const save = () => service.call(path, { memoTitle: '周五前交保证金' }, token)
/**
 * Reads the store directly, which tells whether a request was carried out whatever its answer
 * said.
 */
const memos = () => service.service.store.memos.filter(memo => memo.memoTitle === '周五前交保证金').length

async function order(name: string, body: object) {
  const response = await fetch(`${service.address}/stand-in/${name}`, {
    method: 'POST', headers: { 'Content-Type': 'application/json' }, body: JSON.stringify(body),
  })
  expect(response.status).toBe(200)
}

it('gives the answer that a test has prepared, without carrying the request out, and then answers as usual', async () => {
  await order('next', { path, code: 2001, message: '请先确认' })
  expect(await save()).toEqual({ code: 2001, message: '请先确认', data: {} })
  // The trailing slash covers every path below it, and `times: 2` lasts for exactly the next two
  // calls; the third saves the first memo.
  await order('next', { path: '/lh-comp/', data: { code: 1000 }, times: 2 })
  expect(await save()).toMatchObject({ code: 0, data: { code: 1000 } })
  expect(await save()).toMatchObject({ code: 0, data: { code: 1000 } })
  expect(memos()).toBe(0)
  expect(await save()).toMatchObject({ code: 0, data: {} })
  expect(memos()).toBe(1)
})

it('holds one answer back until a test releases it, and gives the next one at once', async () => {
  await order('next', { path, hold: true })
  let answered = false
  const late = save().then(() => answered = true)
  // One memo is left from the test before, so 2 means that the held request has already been
  // carried out. Only then is the next one sent; otherwise that one might take the hold.
  await expect.poll(memos).toBe(2)
  await save()
  expect(answered).toBe(false)
  await order('release', { path })
  await late
})

// The last case begins like a local address, so comparing only the start of the host would let it
// through. The connection itself goes to the test service each time; just the Host header differs.
it.each([['127.0.0.1', 200], ['localhost:8170', 200], ['attacker.example', 403], ['127.0.0.1.attacker.example:8170', 403]])('shows the sign-in codes that were sent only under an address of this machine: %s gets the status %i', async (host, status) => {
  const answered = new Promise(resolve => request(`${service.address}/stand-in/state`, { headers: { Host: host } }, ({ statusCode }) => resolve(statusCode)).end())
  expect(await answered).toBe(status)
})
