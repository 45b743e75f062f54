/*
 * Drives the creation of bidding projects in a browser page and checks the outcome in the
 * service's own store, which the tests read and patch directly. One page, signed in as creator, is
 * shared by the tests and stays where the former test left it, so the later tests navigate first.
 * answerNext() and holdNext() decide what happens to the next call of a path, and therefore come
 * before the action that causes the call. A colleague works on a page from openBeside(), which the
 * test closes itself.
 */
import { expect, it } from 'vitest'
import type { ServicePath } from '@/contract/services'
import type { Project } from '@/service/projects/records'
import { sampleUser } from '@/service/samples/people'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openBeside, openClient } from '../support/client'
import { go } from '../support/sign-in'
import { file } from '../support/uploads'

const starting = '/lh-bidctr/uws/proj_bid_flow/inst_start'
const UPLOAD = '/lh-bidctr/uws/proj/bidflow/file/upload'
const CREATION = '/workbench/index/create-bidding-project'

const client = await forFile(openClient({ as: 'creator', path: CREATION }))
const { page, server: { service } } = client

/**
 * Names match by substring unless exact is set: 添加 would also find 再添加一个.
 */
const button = (name: string, on = page) => on.getByRole('button', { name, exact: true })
/**
 * The inner locator must belong to the same page as the outer one, so `on` serves for both.
 */
const field = (label: string, on = page) => on.locator('.el-form-item').filter({ has: on.getByText(label, { exact: true }) }).locator('input:visible').first()
/**
 * Several messages may be on display together, and waiting on a locator that matches more than one
 * element throws, hence first().
 */
const toast = (text: string, on = page) => on.locator('.el-message').filter({ hasText: text }).first().waitFor()
/**
 * Returns the text of the element around the label, label included, so callers compare with
 * toContain().
 */
const shownProject = () => page.getByText('招标项目名称：').locator('..').textContent()
const projects = (test: (project: Project) => boolean) => service.store.projects.filter(test)

/**
 * Enters seven fields: name, number, two times, budget, city and owner. Pressing Enter confirms a
 * typed time.
 */
async function fill(projName: string, on = page) {
  await field('招标项目名称', on).fill(projName)
  await field('招标项目编号', on).fill('XY-02')
  for (const label of ['开标时间', '报名截止时间']) {
    await field(label, on).fill(service.clock.text(9 * 86_400_000))
    await field(label, on).press('Enter')
  }
  // One more than the form keeps: the first test finds 99999999 in the store.
  await field('项目预算', on).fill('100000000')
  await field('发布城市', on).click()
  await on.locator('.el-cascader-node', { hasText: '福建省' }).click()
  await on.locator('.el-cascader-node', { hasText: '福州市' }).click()
  await field('招标单位', on).fill('溪源城投')
}

async function chooseGroup() {
  await page.locator('.select-bid-team .el-select').click()
  await page.getByRole('option', { name: '市政项目投标组' }).click()
}

/**
 * The message carries the code, so that the second wait can't be satisfied by the first message
 * still on display. The second click also shows that a refusal leaves the button usable.
 */
async function refuseTwice(path: ServicePath, name: string, on = page) {
  for (const code of [1001, 2001]) {
    await answerNext(client, path, { code, message: `稍后再试（${code}）` })
    await button(name, on).click()
    await toast(`稍后再试（${code}）`, on)
  }
}

it('creates a project only once, hands it to a bid group, and keeps the message of success until the user has seen it', async () => {
  await button('下一步').click()
  // The empty form shows seven errors, as many as the fields that fill() enters.
  await expect.poll(() => page.locator('.el-form-item__error').count()).toBe(7)
  await fill('溪源片区管网工程')

  await button('添加').click()
  const number = page.getByPlaceholder('请输入联系方式')
  await number.fill('0591-00000001')
  // Leaves three inputs: a landline number, an empty one and a mobile number. The empty one
  // doesn't count and the landline's tag is closed below, so only 13800000099 reaches the store.
  for (const text of ['', '13800000099']) {
    await button('再添加一个').click()
    await number.last().fill(text)
  }
  await button('确认').click()
  await page.locator('.el-tag', { hasText: '0591' }).locator('.el-tag__close').click()

  // With the upload's answer held back, 下一步 has to be disabled, or the user could go on without
  // the file.
  const uploaded = await holdNext(client, UPLOAD)
  await page.locator('input[type=file]').setInputFiles(file('招标文件.pdf'))
  await expect.poll(() => button('下一步').isDisabled()).toBe(true)
  await uploaded()
  await expect.poll(() => button('下一步').isEnabled()).toBe(true)
  await refuseTwice(`${starting}/create`, '下一步')
  await button('下一步').dblclick()
  await expect.poll(shownProject).toContain('溪源片区管网工程')
  const made = projects(project => project.projName === '溪源片区管网工程')
  // An array in toMatchObject() must also have the same length, so this shows that two refusals
  // and a double click made one project.
  expect(made).toMatchObject([{ ownerLinkPhone: '13800000099', secBudget: 99999999, cityCode: '350100', draft: true }])

  expect(await button('完成创建').isDisabled()).toBe(true)
  await chooseGroup()
  await refuseTwice(`${starting}/draft/create`, '完成创建')
  // The answer arrives while the workbench is on display, and the message of success has to wait
  // in the other tab. Waiting for the selected tab first makes sure that the page has really been
  // left.
  const answer = await holdNext(client, `${starting}/draft/create`)
  await button('完成创建').click()
  await go(page, '/workbench/home')
  await page.getByRole('tab', { name: '工作台首页', selected: true }).waitFor()
  await answer()
  await page.getByRole('tab', { name: '创建投标项目' }).click()
  await page.getByText('已创建的投标项目可在「制标工作台」查看').waitFor()
  // The tab now bears another title, 创建成功, and is gone altogether after 进入工作台.
  expect(await page.getByRole('tab', { name: '创建投标项目' }).count()).toBe(0)

  await button('进入工作台').click()
  await page.waitForURL(/#\/workbench\/home$/)
  expect(await page.getByRole('tab', { name: '创建成功' }).count()).toBe(0)
  await go(page, CREATION)
  await field('招标项目名称').waitFor()
  expect(await field('招标项目名称').inputValue()).toBe('')
})

it('lets a member without the right to assign a project add the tender file after creating it', async () => {
  const member = await openBeside(client, 'specialist')
  await go(member, CREATION)
  await fill('溪源片区绿化工程', member)
  await button('完成编辑', member).click()
  await toast('编辑成功', member)
  await member.getByText('当前项目暂无招标文件，建议您请点击下方完成文件上传').waitFor()
  await member.locator('input[type=file]').setInputFiles(file('招标文件.pdf'))
  await member.getByTitle('删除').waitFor()
  // The uploaded file is added to the project only by a click on 进入工作台.
  await go(member, '/workbench/home')
  // Closing the tab asks first, as the uploaded file isn't added yet. 取消 has to keep the page and
  // its file, which the last click then sends.
  await member.getByRole('tab', { name: '创建成功' }).press('Delete')
  await button('取消', member).click()
  await member.getByRole('tab', { name: '创建成功' }).click()
  await refuseTwice(`${starting}/update/bid_file`, '进入工作台', member)
  await button('进入工作台', member).click()
  await member.waitForURL(/#\/workbench\/home$/)
  expect(projects(project => project.projName === '溪源片区绿化工程')).toMatchObject([{ bidFlowFile: expect.any(Number) }])
  await member.context().close()
})

it('says that a project was created also when the service\'s answer holds no data', async () => {
  const member = await openBeside(client, 'specialist')
  await go(member, CREATION)
  await fill('溪源片区照明工程', member)
  await answerNext(client, `${starting}/create`, { data: null })
  await button('完成编辑', member).click()
  await member.getByText('当前项目暂无招标文件').waitFor()
  await member.context().close()

  // A condition that is true for anything takes the first section found; which notice it is
  // doesn't matter here.
  await go(page, `/workbench/create-task/assigned-project/index?projSecId=${service.store.sections.find(() => true)!.projSecId}`)
  await chooseGroup()
  await answerNext(client, `${starting}/collect/start`, { data: null })
  await button('完成创建').click()
  await page.getByText('已创建的投标项目可在「制标工作台」查看').waitFor()
  await button('进入工作台').click()
  await page.waitForURL(/#\/workbench\/home$/)
})

it('never shows one draft\'s project or group for another', async () => {
  const { currentEntId } = sampleUser(service, 'creator')
  const [first, second] = projects(project => !!project.draft && project.state === 'collected' && project.entId === currentEntId)
  await go(page, `${CREATION}?instId=${first.instId}`)
  await expect.poll(shownProject).toContain(first.projName)
  await chooseGroup()
  // Holds the details of the second draft. The page is back on the first draft when they arrive,
  // and the late answer must not replace what is shown.
  const late = await holdNext(client, '/lh-bidctr/uws/proj/bidflow/inst/detail')
  await go(page, `${CREATION}?instId=${second.instId}`)
  await go(page, `${CREATION}?instId=${first.instId}`)
  await expect.poll(shownProject).toContain(first.projName)
  await late()
  expect(await shownProject()).toContain(first.projName)
  // The group chosen before the detour is forgotten, so the button is disabled again.
  expect(await button('完成创建').isDisabled()).toBe(true)
  await go(page, CREATION)
  await field('招标项目名称').waitFor()
})

it('creates a project from a notice and hands it to a bid group in one step', async () => {
  // The section must not have a project yet, since the counts below, one and later two, include
  // all projects of the section.
  const taken = new Set(projects(() => true).map(({ projSecId }) => projSecId))
  const { projSecId, projName } = service.store.sections.find(section => !taken.has(section.projSecId))!
  await go(page, `/workbench/create-task/assigned-project/index?projSecId=${projSecId}`)
  await expect.poll(shownProject).toContain(projName)
  await chooseGroup()
  const leader = page.locator('.select-bid-team dd').first()
  await leader.getByText('吴清和').waitFor()
  await go(page, '/desktop')
  const { groupId } = service.store.bidGroups.find(({ groupName }) => groupName === '市政项目投标组')!
  service.transaction(() => service.store.bidGroups.patch(groupId, { leaderUserId: sampleUser(service, 'administrator').userId }))
  // Coming back keeps the chosen group, as no chooseGroup() follows, but shows the leader that was
  // stored meanwhile.
  await go(page, `/workbench/create-task/assigned-project/index?projSecId=${projSecId}`)
  await leader.getByText('林若澄').waitFor()
  await button('完成创建').dblclick()
  await button('进入工作台').waitFor()
  expect(projects(project => project.projSecId === projSecId)).toMatchObject([{ group: { groupName: '市政项目投标组' } }])
  await button('查看公告源地址').click()
  await page.waitForURL(/#\/web-view/)

  // Once the project made from this notice was ended, another one can be made from it.
  const [{ instId }] = projects(project => project.projSecId === projSecId)
  service.transaction(() => service.store.projects.patch(instId, { state: 'terminated' }))
  // Back on the tab, the form is offered again instead of the message of success. Several tabs can
  // have this title, hence last().
  await page.getByRole('tab', { name: '创建投标项目' }).last().click()
  await chooseGroup()
  await button('完成创建').click()
  await button('进入工作台').waitFor()
  expect(projects(project => project.projSecId === projSecId)).toHaveLength(2)
  // This time the project hasn't been ended, so the message of success is still there on return.
  await go(page, '/headlines/index')
  await page.getByRole('tab', { name: '创建投标项目' }).last().click()
  await button('进入工作台').click()
  await page.waitForURL(/#\/workbench\/home$/)
})
