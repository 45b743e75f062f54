import type { Locator } from 'playwright-core'
import { expect, it } from 'vitest'
import { forFile, openClient } from '../support/client'
import { go } from '../support/sign-in'

const { page, server: { service } } = await forFile(openClient({ as: 'creator' }))

const button = (name: string) => page.getByRole('button', { name, exact: true })
const picker = page.getByRole('dialog', { name: '选择人员' })
const memo = page.locator('.tasks textarea')

/** As quick as people are, and slow enough for what each click changes. */
async function clickQuickly(target: Locator, times: number) {
  await target.hover()
  for (let clickCount = 1; clickCount <= times; clickCount++) {
    await page.mouse.down({ clickCount })
    await page.mouse.up({ clickCount })
    await page.waitForTimeout(250)
  }
}

async function openPicker() {
  await button('编辑小组').first().click()
  await button('添加成员').click()
  for (const name of ['林若澄', '吴清和', '许望舒']) await picker.getByRole('checkbox', { name }).setChecked(true, { force: true })
}

it.each<[string, string, () => Promise<void>, Locator, () => unknown]>([
  ['同意加入', '/team/member-joining-approval/waitingApproval', async () => {}, button('同意加入').first(), () => service.store.joinRequests.filter(({ stepStatus }) => stepStatus === 1).length],
  ['编辑', '/workbench/enterprise-info', async () => {}, button('编辑'), () => button('取消').count()],
  ['移除', '/workbench/bidGroup', openPicker, picker.getByTitle('移除').first(), () => picker.getByTitle('移除').count()],
  ['展开导航', '/workbench/home', () => button('收起导航').click(), page.getByTitle('展开导航'), () => button('收起导航').count()],
  ['删除', '/desktop', () => button('备忘录').click(), page.locator('.tasks').getByTitle('删除').first(), () => memo.count()],
])('does once what is clicked four times: %s', async (_, address, open, target, figure) => {
  await go(page, address)
  await open()
  await target.waitFor()
  const before = Number(await figure())
  await clickQuickly(target, 4)
  expect(Math.abs(Number(await figure()) - before)).toBe(1)
})

it('marks words, and turns pages as often as it is clicked', async () => {
  const marked = () => memo.first().evaluate((field: HTMLTextAreaElement) => field.value.slice(field.selectionStart, field.selectionEnd))
  await clickQuickly(memo.first().locator('xpath=ancestor::li'), 2)
  expect(await marked()).not.toBe('')
  await page.keyboard.press('Escape')
  await go(page, '/team/operationLog')
  await clickQuickly(page.locator('.btn-next'), 2)
  await expect.poll(() => page.locator('.el-pager .is-active').textContent()).toBe('3')
})

it.each([
  ['/workbench/home', '.el-sub-menu__title', '.el-sub-menu.is-opened'],
  ['/team/operationLog', '.el-pagination .el-select__wrapper', '.el-select-dropdown:visible'],
])('leaves open what a double click opens: %s', async (address, opener, opened) => {
  await go(page, address)
  await clickQuickly(page.locator(opener).first(), 2)
  await page.waitForTimeout(300)
  expect(await page.locator(opened).count()).toBe(1)
})

it('hears the next click in a carousel, which lets no `mousedown` through', async () => {
  await go(page, '/team/member-joining-approval/waitingApproval')
  await clickQuickly(button('同意加入').first(), 2)
  await go(page, '/workbench/home')
  await page.locator('.swiper-slide').getByRole('button', { name: '收标机器人' }).click()
  await page.waitForURL(/collect-robot/)
})
