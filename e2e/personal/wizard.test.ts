/*
 * Tests the wizard that leads from a project's data over the choice of a company folder to filling
 * in the bid. One client and one store serve all tests in order, and a later test even takes its
 * project from the address where the former one ended. The user's steps go through the page, and
 * the results are compared with the projects in the service's store. Answers are refused or held
 * to show that entries survive a failure and that a late answer touches only its own project.
 */
import { expect, it } from 'vitest'
import { sampleUser } from '@/service/samples/people'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openClient } from '../support/client'
import { go } from '../support/sign-in'
import { file, uploadPath } from '../support/uploads'

const STARTING = '/lh-bidctr/uws/pe/proj_bid_flow/inst_start'
const WIZARD = '/person-workbench/createBidProject'

const client = await forFile(openClient({ as: 'alone' }))
const { page, server: { service } } = client
await page.evaluate(() => localStorage.setItem('PROTOCOL_STATUS', '{"data":true}'))

const button = (name: string) => page.getByRole('button', { name, exact: true })
/**
 * Finds a form item by its exact label and takes its first visible input, passing over hidden
 * ones.
 */
const field = (label: string) => page.locator('.el-form-item').filter({ has: page.getByText(label, { exact: true }) }).locator('input:visible').first()
const heading = (name: string) => page.getByRole('heading', { name, exact: true, level: 1 }).waitFor()
const folder = (name: string) => page.locator('.ent-card', { hasText: name }).locator('.open')
const toast = (text: string) => page.locator('.el-message').filter({ hasText: text }).first().waitFor()
/**
 * Reads the store afresh at each call, so it also finds projects that the wizard has just made.
 */
const own = () => service.store.projects.filter(project => project.userId === sampleUser(service, 'alone').userId)
const tab = page.locator(`[id="tab-${WIZARD}"]`)

/** The service refuses a step by one code, then by another. Each time, the step stays with all that was entered. */
async function refuseTwice(path: `${typeof STARTING}/${'create' | 'update/inst/ent'}`) {
  for (const code of [1001, 2001]) {
    // The code is part of the message, so the second wait can't be met by the first refusal, which
    // may still be on the screen.
    await answerNext(client, path, { code, message: `稍后再试（${code}）` })
    await button('下一步').click()
    await toast(`稍后再试（${code}）`)
  }
}

it('creates a project by hand for the chosen company, and keeps what was typed while the user visits another page', async () => {
  // A project that can't be loaded leaves nothing behind for the next one.
  await go(page, `${WIZARD}?instId=1`)
  await button('重试').waitFor()
  await go(page, '/person-workbench/home')
  await button('创建投标项目').click()
  await button('下一步').click()
  await expect.poll(() => page.locator('.el-form-item__error').count()).toBe(7)
  await field('招标项目名称').fill('云汀码头改造工程')
  await go(page, '/person-workbench/home')
  await button('创建投标项目').click()
  expect(await field('招标项目名称').inputValue()).toBe('云汀码头改造工程')

  const taken = own().find(project => project.step === 50)!
  // Enters a code that another project of this user already has.
  await field('招标项目编号').fill(taken.projCode)
  for (const label of ['开标时间', '报名截止时间']) {
    // 9 * 86,400,000 ms puts both times nine days ahead of the service's clock.
    await field(label).fill(service.clock.text(9 * 86_400_000))
    await field(label).press('Enter')
  }
  await field('项目预算').fill('1200')
  await field('发布城市').click()
  await page.locator('.el-cascader-node', { hasText: '福建省' }).click()
  await page.locator('.el-cascader-node', { hasText: '福州市' }).click()
  await field('招标单位').fill('云汀港务')
  // The upload is held to show that the user can't go on before the file is stored.
  const uploaded = await holdNext(client, uploadPath)
  await page.locator('input[type=file]').setInputFiles(file('招标文件.pdf'))
  await expect.poll(() => button('下一步').isDisabled()).toBe(true)
  await uploaded()

  await button('下一步').click()
  expect(await button('我知道了').isDisabled()).toBe(true)
  await page.getByText('我同意并知晓').click()
  await answerNext(client, `${STARTING}/create`, { code: 2001, message: '稍后再试' })
  await button('我知道了').click()
  await toast('稍后再试')
  await button('下一步').click()
  // The box isn't ticked again after the refusal; this click works only if the consent was kept
  // along with the entries.
  await button('我知道了').click()
  await heading('选择投标企业资料')
  const made = own().find(project => project.projName === '云汀码头改造工程')!
  expect(made).toMatchObject({ bidFlowFile: expect.anything(), ownerName: '云汀港务' })
  await page.waitForURL(`**/*#${WIZARD}?instId=${made.instId}`)

  // This choice is meant to be lost: the search that follows hides the chosen card, and going on
  // then asks for a company instead of using one that is out of sight.
  await folder('福建汀澜').click()
  await page.getByPlaceholder('请输入内容').fill('厦门')
  await button('搜索').click()
  await button('下一步').click()
  await toast('请选择企业资料')
  await folder('厦门屿和市政').click()
  await button('下一步').click()
  expect(await button('我知道了').isDisabled()).toBe(true)
  await page.getByText('我同意并知晓').click()
  await button('我知道了').click()
  await expect.poll(() => page.locator('.bid-editing input').first().inputValue()).toBe('厦门屿和市政工程有限公司')

  // After a reload the wizard has just the instId in the address to go by, and must come back to
  // the same step with the same company.
  await page.reload()
  await expect.poll(() => page.locator('.bid-editing input').first().inputValue()).toBe('厦门屿和市政工程有限公司')
  await page.getByText('投标保证金', { exact: true }).click()
  await tab.press('Delete')
  await page.getByText('当前有正在编辑的内容，是否离开当前页面').waitFor()
  // Escape answers the question with staying, so the wizard and its buttons are still there for
  // the next line.
  await page.keyboard.press('Escape')
  await button('跳过填充').click()
  await button('确认关闭').click()
  await button('进入编辑').click()
  await page.waitForURL(`**/*#/person-workbench/editBiDocPage?instId=${made.instId}&type=0&pageCode=0`)
})

it('starts a bid for a collected project, and a late answer for it doesn\'t change the next one', async () => {
  await go(page, '/person-workbench/collected')
  const rows = page.locator('.vmo-table tbody tr')
  const nameOf = (place: number) => rows.nth(place).locator('.name').textContent()
  const [first, second] = [await nameOf(0), await nameOf(1)]
  await button('开始制标').first().click()
  await folder('福建汀澜').click()
  const wizard = new URL(page.url()).hash.slice(1)
  await go(page, '/person-workbench/home')
  const company = service.store.dataFolders.find(({ enterpriseAlias }) => enterpriseAlias.startsWith('福建汀澜'))!
  // Adds a company while the user is elsewhere, as a copy under a new id. The list must show it on
  // return, and yet keep the earlier choice.
  service.transaction(() => service.store.dataFolders.put({ ...company, entId: service.nextId(), enterpriseAlias: '泉州刺桐建设有限公司' }))
  await go(page, wizard)
  await folder('泉州刺桐').waitFor()
  // No card is clicked after the return, so reaching the service at all proves that the choice was
  // kept.
  await refuseTwice(`${STARTING}/update/inst/ent`)
  const release = await holdNext(client, `${STARTING}/update/inst/ent`)
  await button('下一步').click()
  // While the request is under way, the keyboard must not change the choice either, or the screen
  // would differ from what was sent.
  await folder('厦门屿和').press('Enter')
  expect(await page.locator('.ent-card.active').textContent()).toContain('福建汀澜')
  await go(page, '/person-workbench/collected')
  await rows.filter({ hasText: second! }).getByRole('button', { name: '开始制标' }).click()
  await folder('江西青岚').waitFor()
  await release()
  // Gives the late answer for the first project time to do harm; the second one must still be at
  // the choice of a company.
  await page.waitForTimeout(200)
  await heading('选择投标企业资料')
  await folder('江西青岚').click()
  await button('下一步').click()
  await heading('一键填充标书')
  // The second half of a double click on the button lands on the next step and must not carry the
  // user past it.
  await page.mouse.down({ clickCount: 2 })
  await page.mouse.up({ clickCount: 2 })
  await page.waitForTimeout(200)
  await heading('一键填充标书')
  // Both sides are sorted, since the order in the store doesn't matter. The first project has its
  // company although the user had left before the answer came.
  await expect.poll(() => own().filter(({ projName }) => [first, second].includes(projName)).map(project => [project.projName, project.folder?.enterpriseAlias]).sort())
    .toEqual([[first, '福建汀澜建设集团有限公司'], [second, '江西青岚水利水电有限公司']].sort())
})

it('refuses to go on with a project that was ended on another computer', async () => {
  // The address still names the project that the test before has left open, so this test can't run
  // alone.
  const [, instId] = /instId=(\d+)/.exec(page.url())!
  service.transaction(() => service.store.projects.patch(Number(instId), { state: 'terminated' }))
  await button('刷新').first().click()
  await page.getByText('项目状态已变更，不能继续制标').waitFor()
  expect(await button('开始填充').count()).toBe(0)
})

it('opens a project at its present step, not at the one where the wizard was left', async () => {
  // Closes the tab and waits until it is gone, so that nothing of the ended project is left in the
  // wizard.
  await tab.press('Delete')
  await tab.waitFor({ state: 'detached' })
  const { instId } = own().find(({ state }) => state === 'collected')!
  const chosen = own().find(project => project.folder?.enterpriseAlias.startsWith('厦门屿和'))!
  await go(page, `${WIZARD}?instId=${instId}`)
  await folder('厦门屿和').waitFor()
  // Stores a company for the project while the wizard still shows the choice of one; the refresh
  // must then lead on to the editing step.
  service.transaction(() => service.store.projects.patch(instId, { folder: chosen.folder }))
  await page.getByTitle('刷新').click()
  await expect.poll(() => page.locator('.bid-editing input').first().inputValue()).toBe('厦门屿和市政工程有限公司')
})
