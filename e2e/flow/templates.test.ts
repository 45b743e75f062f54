/*
 * Drives the page of bid templates in a browser, with the service's answers delayed or refused
 * where a test asks for it. Both tests share one page: the first opens it and the second goes on
 * from there, so they must run in this order. What the page shows is read from the switches and
 * the chain of steps, and what it sends from its requests.
 */
import { expect, it } from 'vitest'
import { answerNext, holdNext } from '../support/answers'
import { clickQuickly } from '../support/clicks'
import { forFile, openClient } from '../support/client'

const TEMPLATES = '/lh-bidctr/uws/proj_bid_flow/tplt_cfg'
const SWITCH = `${TEMPLATES}/mdf_tplt_open_staus` as const

const client = await forFile(openClient({ as: 'creator' }))
const { page } = client
const template = (name: string) => page.locator('.flow-manage li').filter({ has: page.getByRole('button', { name }) })
const steps = () => page.locator('.flow-chain b').allTextContents()

it('shows the steps of the chosen template, and turns a switch back when the service refuses it', async () => {
  await answerNext(client, `${TEMPLATES}/list`, { code: 1001 })
  await page.evaluate(() => location.hash = '/workbench/flow-manage')
  await page.getByRole('button', { name: '重试' }).click()
  await expect.poll(steps).toHaveLength(8)

  const release = await holdNext(client, `${TEMPLATES}/detail`)
  await template('快速投标流程').click()
  await template('直接编标流程').click()
  // The first choice is still unanswered here, so these four steps can only come from the template
  // chosen last.
  await expect.poll(steps).toEqual(['编辑标书', '标书审核', '标书递交', '开标'])
  await release()

  await answerNext(client, `${TEMPLATES}/detail`, { code: 1001 })
  await template('标准投标流程').click()
  await page.getByRole('button', { name: '重试' }).waitFor()
  expect(await steps()).toEqual([])
  await page.getByRole('button', { name: '重试' }).click()
  await expect.poll(steps).toHaveLength(8)

  const turn = template('快速投标流程').getByRole('switch')
  // The switch goes off at once while the answer is held, and back on when either code arrives.
  for (const code of [1001, 2001]) {
    const refuse = await holdNext(client, SWITCH, { code })
    await turn.locator('..').click()
    await expect.poll(() => turn.isChecked()).toBe(false)
    await refuse()
    await expect.poll(() => turn.isChecked()).toBe(true)
  }
  await expect.poll(steps).toHaveLength(5)
  // The wait starts before the click, because a response that came earlier would be missed.
  const taken = page.waitForResponse(`**${SWITCH}`)
  await turn.locator('..').click()
  await taken
  expect(await turn.isChecked()).toBe(false)
})

it('turns a template on again when it was turned off by mistake, however late the first answer comes', async () => {
  const turn = template('标准投标流程').getByRole('switch')
  const asked: unknown[] = []
  // Turning off sends 2 and turning on sends 1. The two clicks below must arrive as [2, 1],
  // although the first is answered only after both.
  page.on('request', request => request.url().endsWith(SWITCH) && asked.push(request.postDataJSON().data.openStatus))
  const release = await holdNext(client, SWITCH)
  for (const on of [false, true]) {
    await turn.locator('..').click()
    await expect.poll(() => turn.isChecked()).toBe(on)
    // Quicker clicks count as one.
    await page.waitForTimeout(600)
  }
  await release()
  await expect.poll(() => asked).toEqual([2, 1])
  expect(await turn.isChecked()).toBe(true)
  await clickQuickly(turn.locator('..'))
  await expect.poll(() => asked).toEqual([2, 1, 2])
  expect(await turn.isChecked()).toBe(false)
})
