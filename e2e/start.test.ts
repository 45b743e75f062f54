/*
 * Checks the basics of the built interface, each test with a client of its own: requests reach the
 * service, foreign scripts are blocked, and the gallery shows a component.
 */
import { expect, it } from 'vitest'
import { forTest, openClient, openGallery } from './support/client'

it('the interface reaches the gateway', async () => {
  const client = await forTest(openClient())
  const reply = await client.page.evaluate(async () => {
    // The browser maps this fixed address to the port of the test's own service, so nothing needs
    // to listen on 8170.
    const answer = await fetch('http://127.0.0.1:8170/lh-comp/uws/ent_rbac/ent/bind/detail', { method: 'POST' })
    return answer.json()
  })
  expect(reply).toMatchObject({ code: 23007 })
})

it('the interface runs no script that is inserted as text, nor one from an unknown site', async () => {
  const client = await forTest(openClient())
  await client.page.getByRole('button', { name: '登录', exact: true }).waitFor()
  const refused = await client.page.evaluate(() => new Promise<string[]>((resolve) => {
    const found: string[] = []
    // `push` returns the new length, so the promise resolves at the second violation. If either
    // script were let through, it would never resolve and the test would time out.
    addEventListener('securitypolicyviolation', ({ blockedURI }) => found.push(blockedURI) === 2 && resolve(found))
    document.body.insertAdjacentHTML('beforeend', '<img src="missing.png" onerror="document.title = 1">')
    document.body.append(Object.assign(document.createElement('script'), { src: 'https://example.com/a.js' }))
  }))
  expect(refused.toSorted()).toEqual(['https://example.com/a.js', 'inline'])
})

it('the gallery shows a single component', async () => {
  const client = await forTest(openGallery('standard'))
  await client.page.getByPlaceholder('请输入联系人').fill('周以宁')
  expect(await client.page.getByPlaceholder('请输入联系人').inputValue()).toBe('周以宁')
})
