import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { clickQuickly } from '../support/clicks'
import { forFile, openGallery } from '../support/client'

const client = await forFile(openGallery('list'))

async function open(name: string): Promise<Page> {
  await client.page.goto(client.page.url().replace(/#.*/, `#${name}`))
  await client.page.reload()
  return client.page
}

it('sorts a list, turns its pages, and keeps ticks across pages', async () => {
  const page = await open('list')
  const table = page.locator('.vmo-table')
  const state = async () => JSON.parse(await page.locator('output').textContent() ?? '')
  const row = (name: string) => table.getByRole('row', { name })
  const tick = (name: string) => row(name).locator('.el-checkbox').click()

  await tick('第1标段')
  await page.getByRole('listitem', { name: '第 2 页' }).click()
  await row('第11标段').waitFor()
  expect(await row('第11标段').locator('td').nth(2).textContent()).toBe('11')
  await tick('第11标段')
  expect((await state()).ticked).toEqual([1, 11])

  await table.getByText('招标编号').click()
  await table.getByText('招标编号').click()
  await row('第23标段').waitFor()
  expect((await state()).last).toEqual({ pageNum: 1, pageSize: 10, pageNeedCount: true, sortField: 'projCode', sortOrder: 'desc', listType: 1 })

  await page.getByRole('tab', { name: '已完成' }).click()
  await table.getByText('招标编号').waitFor({ state: 'detached' })
  await page.getByRole('tab', { name: '待审核' }).click()
  await table.locator('th.descending', { hasText: '招标编号' }).waitFor()
  await row('第23标段').waitFor()

  const number = page.getByRole('spinbutton')
  await number.fill('3')
  await number.press('Enter')
  await row('第23标段').waitFor({ state: 'detached' })
  await number.hover()
  await page.mouse.wheel(0, 100)
  await page.waitForTimeout(100)
  expect(await number.inputValue()).toBe('3')
  await page.locator('.el-pagination .el-select').click()
  const { times } = await state()
  await page.getByRole('option', { name: '50条/页' }).click()
  await row('第1标段').waitFor()
  expect(await state()).toMatchObject({ ticked: [1, 11], times: times + 1, last: { pageNum: 1, pageSize: 50 } })

  const body = table.locator('.el-table__body-wrapper .el-scrollbar__wrap')
  const scrolled = () => body.evaluate(element => element.scrollTop)
  await expect.poll(() => body.evaluate(element => element.scrollTo(0, 400)).then(scrolled)).toBeGreaterThan(0)
  await table.getByText('招标编号').click()
  await expect.poll(scrolled).toBe(0)
})

/** What the search form has reported. */
const found = async () => JSON.parse(await client.page.locator('output').textContent() || '{}')

it('searches a list by all filled fields, also those that are folded away, and empties them at a reset', async () => {
  const page = await open('search')
  const form = page.locator('.lh-search').first()

  await form.getByRole('button', { name: '更多筛选' }).click()
  await form.getByPlaceholder('万元').fill('120')
  await form.locator('.el-select').click()
  await page.getByRole('option', { name: '房建二组' }).click()
  await form.getByPlaceholder('开始时间').first().click()
  await page.locator('.el-date-range-picker:visible td.available').first().click()
  await page.locator('.el-date-range-picker:visible td.available').nth(1).click()
  await form.getByRole('button', { name: '收起筛选' }).click()
  await form.getByPlaceholder('结束时间').nth(1).waitFor({ state: 'detached' })
  expect([await form.getByPlaceholder('万元').inputValue(), await form.locator('.el-select').textContent()]).toEqual(['120', '房建二组'])
  await form.getByPlaceholder('请输入招标项目').fill('学校')
  await form.getByPlaceholder('请输入招标项目').press('Enter')
  await expect.poll(found).toEqual({
    projName: '学校', group: 2, budget: '120', openStart: '', openEnd: '',
    applyStart: expect.stringMatching(/^\d{4}-\d\d-01 00:00:00$/), applyEnd: expect.stringMatching(/^\d{4}-\d\d-02 23:59:59$/),
  })

  await form.getByRole('button', { name: '重置' }).click()
  expect(await form.getByPlaceholder('请输入招标项目').inputValue()).toBe('')
  expect(await page.locator('output').textContent()).toBe('reset')
})

it('pressing Enter in any search field searches, also for whole days', async () => {
  const page = await open('search')
  const form = page.locator('.lh-search').nth(2)
  const days = form.getByPlaceholder('开始时间').nth(1)
  await days.click()
  const day = page.locator('.el-date-range-picker:visible td.available').first()
  await day.click()
  await day.click()
  await page.locator('.el-date-range-picker:visible').getByRole('button', { name: '确定' }).click()
  await days.press('Enter')
  await expect.poll(found).toEqual(expect.objectContaining({ openStart: expect.stringMatching(/-01 00:00:00$/), openEnd: expect.stringMatching(/-01 23:59:59$/) }))
  // The open calendar takes what was typed, and one Enter is enough.
  await days.click()
  await days.fill('2020-02-03')
  await days.press('Enter')
  await expect.poll(found).toEqual(expect.objectContaining({ openStart: '2020-02-03 00:00:00' }))

  await days.fill('2020-13-40')
  await days.press('Enter')
  await page.getByText('开标时间：请输入正确的日期').waitFor()
  expect(await found()).toHaveProperty('openStart', '2020-02-03 00:00:00')

  await form.getByRole('combobox').last().press('Enter')
  expect(await page.getByRole('option').filter({ visible: true }).count()).toBe(0)
})

it('keeps hidden the columns of a table that its user has hidden', async () => {
  const page = await open('table')
  const head = page.locator('.vmo-table').first().locator('thead')
  const settings = page.locator('.column-settings:visible')
  const save = () => settings.getByRole('button', { name: '保存' })

  await clickQuickly(head.getByRole('button', { name: '列设置' }))
  await settings.waitFor()
  expect(await settings.getByText('操作').count()).toBe(0)
  expect(await save().isDisabled()).toBe(true)
  await settings.getByText('招标编号').click()
  await save().click()
  await head.getByText('招标编号').waitFor({ state: 'detached' })

  await page.reload()
  await head.getByText('招标控制价').waitFor()
  expect(await head.getByText('招标编号').count()).toBe(0)

  await page.getByText('下一页').click()
  await head.getByRole('button', { name: '列设置' }).click()
  expect(await settings.getByLabel('城市').isChecked()).toBe(true)
  await settings.getByRole('button', { name: '重置' }).click()
  await save().click()
  await head.getByText('招标编号').waitFor()
})

it('a table reports what was clicked in which row, and lets only one row be ticked where only one may be', async () => {
  const page = await open('table')
  const [table, single] = [page.locator('.vmo-table').nth(0), page.locator('.vmo-table').nth(1)]
  const cell = (row: number, text: string) => table.locator('tbody tr').nth(row).getByText(text, { exact: true })

  await cell(0, '滨江片区市政道路及综合管网工程（二标段）施工').click()
  await cell(2, '高新区人民医院门诊综合楼装饰装修工程').click()
  await cell(0, '查看').click()
  await cell(4, '查看项目').click()
  expect(await cell(0, '符合').count() + await cell(1, '缺失').count()).toBe(2)

  await single.locator('.el-table__expand-icon').first().click()
  await single.getByText(/^开标时间 \d/).waitFor()

  const boxes = single.locator('tbody .el-checkbox')
  for (const box of [0, 1, 1]) await boxes.nth(box).click()
  expect(await single.locator('tbody .el-checkbox.is-checked').count()).toBe(0)
  expect(await page.locator('output').textContent()).toBe('link 0 | query 0 | look 4 | single 0 | single 1')
})

it('a growing list loads more as its end comes into sight, stops after a failure until the user scrolls, and leads back to the top', async () => {
  const page = await open('scroll')
  const rows = page.locator('li')
  const block = page.locator('.lh-scroll-page')
  const asked = async () => Number(await page.locator('output').textContent())
  const scrolled = () => block.evaluate(element => element.scrollTop)
  const toEnd = () => block.evaluate(element => element.scrollTo(0, element.scrollHeight))

  await expect.poll(() => rows.count()).toBe(24)
  await page.getByLabel('网络').uncheck()
  await toEnd()
  await page.getByText('加载失败').waitFor()
  await page.waitForTimeout(500)
  expect([await rows.count(), await asked()]).toEqual([24, 3])

  await page.getByLabel('网络').check()
  await block.hover()
  await page.mouse.wheel(0, 100)
  await expect.poll(() => rows.count()).toBe(36)
  await expect.poll(async () => {
    await toEnd()
    return rows.count()
  }).toBe(60)
  await page.getByText('我是有底线的').waitFor()
  expect(await asked()).toBe(6)

  await page.getByRole('button', { name: '返回顶部' }).click()
  await expect.poll(scrolled).toBe(0)
  await page.getByRole('button', { name: '返回顶部' }).waitFor({ state: 'detached' })

  await page.getByLabel('没有内容').check()
  await page.getByText('加载中').waitFor()
  await page.getByText('暂无搜索结果').waitFor()
})
