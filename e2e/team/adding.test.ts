/*
 * Tries out the dialogs for adding, editing and inviting members, with one client for the whole
 * file. The page is loaded anew before each test, which drops open dialogs, but what the service
 * has stored stays. Refused and delayed answers are set up for a path just before the click that
 * sends the request. Where a second user takes part, a page of their own is opened beside the
 * shared one and its context is closed at the end.
 */
import { omit } from 'lodash-es'
import { readFile } from 'node:fs/promises'
import type { Locator, Page } from 'playwright-core'
import { beforeEach, expect, it } from 'vitest'
import { sampleAccounts } from '@/service/samples/people'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openBeside, openGallery } from '../support/client'
import { go } from '../support/sign-in'

const MEMBERS = '/lh-comp/uws/ent_rbac/ent/user/mgr/list'
const EDIT = '/lh-comp/uws/ent_rbac/ent/user/mgr/edit'
const DEPARTMENTS = '/lh-comp/uws/ent_rbac/ent/dept/mgr/list'
const CODE = '/lh-comp/uws/ent_rbac/ent/user/mgr/code/generator'

const client = await forFile(openGallery('team/adding'))
const { page, context } = client
/**
 * Of several buttons with one name the last in the document is clicked, so a dialog's button wins
 * over one that stands before it.
 */
const click = (name: string) => page.getByRole('button', { name, exact: true }).last().click()
const field = (name: string) => page.getByPlaceholder(name, { exact: true })
/**
 * Several messages may show at once, and waitFor fails on more than one match without first().
 */
const toast = (text: string) => page.locator('.el-message').filter({ hasText: text }).first().waitFor()
const saved = () => page.locator('output').textContent()

/**
 * The options are looked up in the whole page, because the list of a select isn't rendered inside
 * it.
 */
async function choose(option: string) {
  await page.locator('.el-select').last().click()
  await page.getByRole('option', { name: option, exact: true }).click()
}

async function add(name: string, mobile: string) {
  await click('添加成员')
  await field('请输入姓名').fill(name)
  await choose('财务部')
  await field('请输入手机号').fill(mobile)
  await click('确定')
  await toast('添加成功')
}

beforeEach(async () => void await page.reload())

it('adds a member only once, and only by a valid phone number', async () => {
  await click('添加成员')
  await field('请输入姓名').fill('钱多多')
  await choose('财务部')
  // This number has eleven digits like the valid one below and differs from it just in the prefix,
  // 128 instead of 139, so length alone can't be what is checked.
  await field('请输入手机号').fill('12800001234')
  await click('确定')
  await page.getByText('请输入正确的手机号').waitFor()
  await field('请输入手机号').fill('13900001234')
  // The second click of the pair mustn't save once more: the output has to read 1 afterwards.
  await page.getByRole('button', { name: '确定' }).dblclick()
  await toast('添加成功')
  expect(await saved()).toBe('1')
})

it('sends only what was changed of a member: the list may be older than a change by a colleague', async () => {
  const deptList = [{ deptId: 1, deptName: '投标部' }, { deptId: 2, deptName: '造价部' }]
  const member = { entUserId: 7, realName: '吴清和', bindPhone: '13800000013', bindEmail: '', position: '', deptList }
  // The first round leaves the departments alone, so neither deptId nor deptList may be sent. In
  // the second, one choice replaces both departments, and deptList holds a single id.
  for (const [department, sent] of [['', {}], ['财务部', { deptId: expect.any(Number), deptList: [expect.any(Number)] }]] as const) {
    await answerNext(client, MEMBERS, { data: { list: [member] } })
    await answerNext(client, EDIT, { code: 0 })
    await click('编辑吴清和')
    await field('请输入联系邮箱').fill('wu@luxi.example')
    if (department) await choose(department)
    // The wait begins before the click, or a quick request could be missed.
    const request = page.waitForRequest(`**${EDIT}`)
    await click('确定')
    const { data } = (await request).postDataJSON()
    expect(omit(data, 'termType', 'vsCode')).toEqual({ entUserId: 7, bindEmail: 'wu@luxi.example', ...sent })
    await toast('修改成功')
    // The next round opens the same dialog again, so this one must be gone first.
    await page.getByRole('dialog').waitFor({ state: 'hidden' })
  }
})

it('shows a member\'s department by its name, never by its id', async () => {
  const department = () => page.locator('.el-select').textContent()
  // With the departments held back, the member's name arrives first, and the select has an id
  // without a name to show for it.
  const release = await holdNext(client, DEPARTMENTS)
  await click('编辑吴清和')
  await expect.poll(() => field('请输入姓名').inputValue()).toBe('吴清和')
  expect(await department()).toBe('请选择部门')
  await release()
  await expect.poll(department).toBe('投标部')

  await page.reload()
  // The failure applies to one request, so the click on the select loads the real list.
  await answerNext(client, DEPARTMENTS, { code: 1001 })
  await click('编辑吴清和')
  await expect.poll(department).toBe('加载失败，点击重试')
  await page.locator('.el-select').click()
  await expect.poll(department).toBe('投标部')
})

it('gives out no invitation link that is valid for longer than shown', async () => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  const copied = () => page.evaluate(() => navigator.clipboard.readText())
  const copy = page.getByRole('button', { name: '复制链接' })
  const validity = () => page.locator('.el-select').textContent()

  await click('邀请成员')
  await answerNext(client, CODE, { code: 1001 })
  await click('生成链接')
  await page.getByRole('button', { name: '重试' }).waitFor()
  const release = await holdNext(client, CODE)
  await click('重试')
  // Until the new link has arrived there is nothing to copy.
  expect(await copy.isDisabled()).toBe(true)
  await release()
  await copy.click()
  await toast('复制成功')
  expect(await copied()).toMatch(/\/luhe-coh5\/#\/apply\?code=ent%3A\w+&type=orz$/)

  // The change to one day is refused: the select must fall back to 7天, and the earlier link, which
  // matches that again, can still be copied.
  await answerNext(client, CODE, { code: 1001 })
  await choose('链接有效期1天')
  await expect.poll(validity).toContain('7天')
  expect(await copy.isEnabled()).toBe(true)
  await choose('链接有效期30天')
  await expect.poll(validity).toContain('30天')
  await expect.poll(() => copy.isEnabled()).toBe(true)
  await page.getByRole('dialog', { name: '企业链接' }).locator('.el-dialog__headerbtn').click()

  const request = page.waitForRequest(`**${CODE}`)
  await page.getByRole('button', { name: '生成二维码' }).click()
  // The QR code starts from seven days, 7 × 24 × 60 × 60 = 604800 seconds, although the link was
  // last set to thirty.
  expect((await request).postDataJSON().data.expireSecond).toBe(604800)
  const download = page.waitForEvent('download')
  await page.getByRole('button', { name: '保存二维码' }).click()
  const file = await download
  expect(file.suggestedFilename()).toBe('鹿溪建工集团有限公司二维码.png')
  // A PNG file begins with one byte that isn't text, then the letters PNG at positions 1 to 3.
  expect((await readFile(await file.path())).subarray(1, 4).toString()).toBe('PNG')
})

it('lets a user apply by a typed invitation code, and makes an applicant a member as soon as the company adds their phone number', async () => {
  const other = await openBeside(client, 'alone')
  const guide = other.getByRole('dialog')
  const press = (name: string, within: Page | Locator = guide) => within.getByRole('button', { name, exact: true }).click()
  await click('邀请成员')
  await click('企业邀请码')
  // The filter skips elements that are still empty, so this waits until the code is there.
  const code = await page.locator('.invitation b').filter({ hasText: /./ }).textContent()

  await press('创建/加入企业', other)
  await press('下一步')
  await guide.getByLabel('姓名').fill('苏见微')
  await guide.getByLabel('企业名称').fill('0a0a0a0a')
  await press('提交申请')
  await other.getByText('邀请码无效或已过期').waitFor()
  // The code is typed untidily: ab12cd34 would become " ENT：AB12 CD34 ", with a full-width colon,
  // capitals and spaces, and must still be accepted.
  await guide.getByLabel('企业名称').fill(` ENT：${code!.toUpperCase().replace(/^..../, '$& ')} `)
  await press('提交申请')
  await guide.getByText('您已申请加入「鹿溪建工集团有限公司」').waitFor()

  await page.reload()
  // The applicant's own phone number is what connects the new member with the waiting application.
  await add('苏见微', sampleAccounts.alone.mobile)
  await press('刷新')
  await guide.getByText('您已正式加入「鹿溪建工集团有限公司」').waitFor()
  await press('关闭')
  await press('切换至企业版', other)
  await other.context().close()
})

it('a signed-in user who is added to a company finds it on the next page that they open, and 后退 still works', async () => {
  const other = await openBeside(client, 'rejected')
  const change = other.locator('.desk-version').getByRole('button')
  expect(await change.textContent()).toBe('创建/加入企业')
  await go(other, '/national-bid/index')
  await add('石怀远', sampleAccounts.rejected.mobile)
  await go(other, '/person-workbench/home')
  await go(other, '/desktop')
  await expect.poll(() => change.textContent()).toBe('切换至企业版')
  // Back from the desktop, the two pages must come in reverse order of the visits: an extra or a
  // replaced history entry would break it. Here `page` is a path and hides the shared page.
  for (const page of ['/person-workbench/home', '/national-bid/index']) {
    await other.getByRole('button', { name: '后退', exact: true }).click()
    await other.waitForURL(`**/*#${page}`)
  }
  await other.context().close()
})
