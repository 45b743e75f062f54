import { afterAll, beforeAll, expect, it } from 'vitest'
import { openClient, type Client } from './support/client'

let client: Client
beforeAll(async () => { client = await openClient() })
afterAll(() => client?.close())

it('reaches the gateway from the interface', async () => {
  const reply = await client.page.evaluate(async () => {
    const answer = await fetch('http://127.0.0.1:8170/lh-comp/uws/ent_rbac/ent/bind/detail', { method: 'POST' })
    return answer.json()
  })
  expect(reply).toMatchObject({ code: 23007 })
})
