/*
 * Follows projects through the page that shows their steps, events, members and files, and what
 * the user may do there. Each test takes a project by its step and opens it, and may then act in
 * the page or change the store as a colleague would. Single answers of the service are held,
 * refused or replaced beforehand to show what the page makes of them. One page and one store serve
 * all the tests, so open tabs and changed projects carry over from one to the next.
 */
import { expect, it } from 'vitest'
import type { StepCode } from '@/contract/projects/project'
import { mainMembers } from '@/service/samples/people'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openClient } from '../support/client'
import { tasksOf } from '../support/projects'
import { go } from '../support/sign-in'
import { letPass } from '../support/time'

const INSTANCE = '/lh-bidctr/uws/proj/bidflow/inst'

const client = await forFile(openClient({ as: 'creator' }))
const { page } = client
const { store, transaction } = client.server.service

const at = (step: StepCode) => tasksOf(client.server.service, 'creator', step)
type Project = ReturnType<typeof at>[number]

/**
 * Waiting for the project's name keeps the next step from acting on the project shown before. The
 * text in more is appended as it is, so it must bring its own '&', as '&resource=recycle' does.
 */
const open = async ({ instId, step, projName }: Project, path = 'page/cost-estimation-page', more = '') => {
  await go(page, `/workbench/${path}?instId=${instId}&type=0&pageCode=${step}${more}`)
  await page.getByRole('heading', { name: projName }).waitFor()
}
const button = (name: string) => page.getByRole('button', { name, exact: true })
const toast = (text: string) => page.locator('.el-message').filter({ hasText: text }).first().waitFor()
const tab = (name: string) => page.getByRole('tab', { name, exact: true })

it('keeps the chosen tab when another project is opened, shows nothing of the former project, and loads each project only once', async () => {
  const [first, second] = at(70)
  let asked = 0
  page.on('request', request => request.url().endsWith(`${INSTANCE}/detail`) && asked++)

  await open(first)
  await page.getByText('标书递交').first().waitFor()
  // The first project's events are held until the second project is open. When they arrive late,
  // only the second project's times may be shown.
  const release = await holdNext(client, '/lh-bidctr/uws/proj/bidflow/dynamic/list')
  await tab('项目动态').click()
  await open(second)
  await release()
  const dynamics = store.dynamics.filter(entry => entry.instId === second.instId).map(entry => entry.createTime)
  // Both lists are sorted, since this compares which events are shown, not their order.
  await expect.poll(() => page.locator('time').allTextContents().then(times => times.toSorted())).toEqual(dynamics.toSorted())

  await go(page, '/desktop')
  await page.locator('.tags-view').getByRole('tab', { name: '项目列表' }).click()
  await page.locator('time').first().waitFor()
  // One request for each project: coming back to the tab has added none.
  expect(asked).toBe(2)
  // Opened for another step than the project has, the page loads the project anew, and then asks about its real step.
  await go(page, `/workbench/page/cost-estimation-page?instId=${second.instId}&type=0&pageCode=80`)
  // The count rises from 2 to 4: one load for step 80 from the address, and one for step 70, where
  // the project is.
  await expect.poll(() => asked).toBe(4)

  // The choice of 项目动态 lasts only as long as this tab. Once it is closed, a project opens on 投标流程
  // again.
  await page.locator('.tags-view').getByRole('tab', { name: '项目列表' }).press('Delete')
  await open(first)
  expect(await tab('投标流程').getAttribute('aria-selected')).toBe('true')
})

it('tells a user who has finished a step where the project is now, and leads to the next step if that is theirs, too', async () => {
  // The last wait needs a project whose decision falls to the same user as its review.
  const project = at(30).find(({ group }) => group?.groupName === '重点项目专班')!
  const current = page.locator('.bidding-process .current')
  await open(project)
  await current.getByRole('button', { name: '进入审核' }).click()
  await button('同意审核').click()
  await page.getByPlaceholder('请输入审批意见').fill('同意')
  await button('确定提交').click()
  await button('返回工作台').click()
  await page.locator('.tags-view').getByRole('tab', { name: '项目列表' }).click()
  await current.getByRole('heading', { name: '决策' }).waitFor()
  await current.getByRole('button', { name: '进入决策' }).waitFor()
})

it('says when the user comes back to a project that couldn\'t be brought up to date, and loads it by "重试"', async () => {
  const [project] = at(20)
  await open(project, 'page/view-decisions-page')
  await page.getByText('成本测算').first().waitFor()
  for (const path of [`${INSTANCE}/detail`, `${INSTANCE}/list`, '/lh-bidctr/uws/proj/bidflow/file/list'] as const) {
    await go(page, '/desktop')
    // Only one of the three requests fails in each round. The failure has to be set up before the
    // page is opened, as it meets the next request.
    await answerNext(client, path, { code: 1001 })
    await open(project, 'page/view-decisions-page')
    const outdated = page.getByText('更新失败，以下是之前的内容')
    await outdated.waitFor()
    await button('重试').click()
    await outdated.waitFor({ state: 'detached' })
  }
})

it('adds members to a project only after the choice was confirmed and accepted, and forgets a cancelled choice', async () => {
  const [project] = at(20)
  const dialog = page.getByRole('dialog', { name: '管理项目成员' })
  const count = (people: number) => dialog.getByText(`成员（共${people}人）`).waitFor()
  // Counts the colleague who is added below. With 3 members to begin with, the dialog shows 4,
  // then 5 after a pick, and 4 again once that pick was cancelled.
  const before = project.members.length + 1
  const pick = async () => {
    await button('添加成员').click()
    const picker = page.getByRole('dialog', { name: '选择人员' })
    await picker.locator('.members .el-checkbox:not(.is-checked)').first().click()
    await picker.getByRole('button', { name: '确定' }).click()
    await count(before + 1)
  }

  await open(project, 'page/view-decisions-page')
  // A member whom a colleague has added meanwhile must not be removed.
  const colleague = mainMembers(client.server.service).find(({ userId }) => !project.members.includes(userId))!
  transaction(() => store.projects.patch(project.instId, { members: [...project.members, colleague.userId] }))
  await button('管理项目成员').click()
  await pick()
  await dialog.getByRole('button', { name: '取消' }).click()
  await button('管理项目成员').click()
  await count(before)
  await pick()
  // One colleague joins and another leaves while the dialog is open.
  const late = mainMembers(client.server.service).at(-1)!
  // Built from the members read at the start, this list adds the late one and leaves out the
  // colleague added above.
  const now = [...project.members, late.userId]
  transaction(() => store.projects.patch(project.instId, { members: now }))
  const confirm = () => dialog.getByRole('button', { name: '确定' }).click()
  // The first two confirmations fail, one at reading the project and one at adding to it. The
  // dialog stays open and keeps the choice, so the third needs no new pick.
  await answerNext(client, `${INSTANCE}/detail`, { code: 1001 })
  await confirm()
  await dialog.getByText('更新失败，以下是之前的内容').waitFor()
  await answerNext(client, `${INSTANCE}/add/user`, { code: 2001, message: '暂时不能调整' })
  await confirm()
  await toast('暂时不能调整')
  await confirm()
  await toast('添加成功')
  const { members } = store.projects.get(project.instId)!
  // Which person was picked depends on the first free box, so any number will do. The rest is
  // fixed: the members as they now are, without the colleague who left, and then the new one.
  expect(members).toEqual([...now, expect.any(Number)])
  await button('管理项目成员').click()
  await count(before + 1)
  await button('前往投标小组管理').click()
  await page.waitForURL(/bidGroup$/)
})

it('ends a project after a question, and then offers nothing more to manage', async () => {
  const [project] = at(40)
  const end = async (answer: string) => {
    await button('终止投标项目').click()
    await button(answer).click()
    await page.locator('.work-confirm').waitFor({ state: 'hidden' })
  }
  await open(project)
  // Cancelling must send nothing. If it did, it would use up this refusal, and the confirmation
  // after it would succeed and show the message that must be missing.
  await answerNext(client, '/lh-bidctr/uws/proj/bidflow/project_inf/terminate', { code: 2001, message: '暂时不能终止' })
  await end('取消')
  await end('确定')
  // Before the answer is in, the absence of the message would prove nothing.
  await expect.poll(() => button('终止投标项目').getAttribute('aria-busy')).toBeNull()
  expect(await page.getByText('操作成功').count()).toBe(0)
  await end('确定')
  await toast('操作成功')
  await button('终止投标项目').waitFor({ state: 'detached' })
  await page.locator('.current').getByText('已关闭').waitFor()
})

it.each(['page/view-decisions-page', 'recycle-project-details'])('shows at once what the user has done with a project on its page: %s', async (path) => {
  const [project] = at(70)
  // Removes the signing from every step, so that it is still to be done whatever the sample
  // project holds.
  transaction(() => store.projects.patch(project.instId, { steps: project.steps.map(step => ({ ...step, signed: undefined })) }))
  await open(project, path)
  await button('已完成签章').click()
  await button('确定').click()
  await button('记录递交结果').waitFor()
  await button('终止投标项目').click()
  await button('确定').click()
  await toast('操作成功')
  await button('终止投标项目').waitFor({ state: 'detached' })
  await page.locator('.current').getByText('已关闭').waitFor()
})

it('shows a project although most of its data are missing, but not one that no longer exists', async () => {
  const [{ instId }] = at(20)
  const address = `/workbench/page/view-decisions-page?instId=${instId}`
  // Both answers are set before the page asks for them. Missing members count as none: null leads
  // to '成员（共0人）' below.
  await answerNext(client, `${INSTANCE}/detail`, { data: { instId, projUsers: null, canManagement: true, canHandle: true } })
  await answerNext(client, `${INSTANCE}/list`, { data: [{ name: 'decision', stepName: '决策', currentNodeCode: 40, isCurrentNode: true, stepStatus: 10, stepOptUser: null }] })
  await go(page, address)
  await button('进入决策').waitFor()
  await answerNext(client, `${INSTANCE}/detail`, { data: { instId, projUsers: null } })
  await button('管理项目成员').click()
  await page.getByText('成员（共0人）').waitFor()
  await page.keyboard.press('Escape')
  // Null data is not a failed update: the former content has to go, instead of staying with a note
  // that it is outdated.
  await answerNext(client, `${INSTANCE}/detail`, { data: null })
  await go(page, `${address}&pageCode=40`)
  await button('管理项目成员').waitFor({ state: 'detached' })
})

it('offers no managing of a project in the recycle bin', async () => {
  const [project] = at(10)
  // The button does appear on this page without the parameter, so its absence below comes from
  // '&resource=recycle'.
  await open(project, 'recycle-project-details')
  await button('管理项目成员').waitFor()
  await open(project, 'recycle-project-details', '&resource=recycle')
  // count() doesn't wait, so the content has to be there first, or 0 would only mean that nothing
  // was loaded.
  await page.locator('.current').waitFor()
  expect(await button('管理项目成员').count()).toBe(0)
})

it('opens each of a project\'s files in the viewer for its type', async () => {
  const [project] = at(60)
  const picture = store.files.find(file => file.fileName.endsWith('.jpg'))!
  transaction(() => store.projects.patch(project.instId, { attachments: { ...project.attachments, 10: [picture.fileId] } }))
  await open(project)
  const file = (name: string) => page.locator('.project-files li', { hasText: name }).first()

  await file(picture.fileName).getByTitle('预览').click()
  await page.locator('.el-image-viewer__img').waitFor()
  await page.keyboard.press('Escape')
  await page.locator('.el-image-viewer__img').waitFor({ state: 'detached' })

  // Started before the click so that the download can't be missed, and awaited only after it.
  const download = page.waitForEvent('download')
  await file(picture.fileName).getByText('下载').click()
  expect((await download).suggestedFilename()).toBe(picture.fileName)

  await file('.docx').getByTitle('预览').click()
  await page.waitForURL(/preview-files\?projName=.+docx&type=\d+&pageCode=0$/)
  await page.goBack()
  await file('.pdf').getByTitle('预览').click()
  await page.waitForURL(/#\/pdf/)
})

it('shows after a minute what a colleague has done with the project', async () => {
  const [project] = at(20)
  await open(project)
  await button('终止投标项目').waitFor()
  transaction(() => store.projects.patch(project.instId, { state: 'terminated' }))
  // One second more than the minute after which the colleague's change must show when the user
  // returns.
  await letPass(page, 61_000)
  await go(page, '/desktop')
  await page.locator('.tags-view').getByRole('tab', { name: '项目列表' }).click()
  await button('终止投标项目').waitFor({ state: 'detached' })
})
