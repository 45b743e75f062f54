/*
 * Tests the lists of a user's projects and the page of a single project: remembered searches,
 * ending and archiving, reading after the opening, and loading again after a failure. The tests
 * share one client and one store and run in order, so projects that were ended or archived stay so
 * for the later tests. Most steps go through the page, while a passed opening time or a reopened
 * bid is written straight into the store. Answers are replaced or held where a refusal or a slow
 * load is to be seen.
 */
import { expect, it } from 'vitest'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openClient } from '../support/client'
import { tasksOf } from '../support/projects'
import { go, signIn } from '../support/sign-in'

const client = await forFile(openClient({ as: 'alone', path: '/person-workbench/recycleBin' }))
const { page, server: { service } } = client

const button = (name: string) => page.getByRole('button', { name, exact: true })
const rows = page.locator('.vmo-table tbody tr')
const names = () => rows.locator('.name').allTextContents()
const toast = (text: string) => page.locator('.el-message').filter({ hasText: text }).first().waitFor()

async function signOut() {
  await go(page, '/person-workbench/home')
  await page.getByTitle('个人设置').click()
  await button('退出登录').click()
  await button('确定').click()
}

it('opens a list with its former tab and search even after it was closed, but not for another user', async () => {
  const operations = page.getByRole('columnheader', { name: '操作' })
  // count() doesn't wait, so a row must be there first; otherwise the column would be absent
  // merely because nothing was drawn yet.
  await rows.first().waitFor()
  expect(await operations.count()).toBe(0)
  await page.getByRole('tab', { name: /已终止的项目/ }).click()
  await operations.waitFor()
  const code = page.getByPlaceholder('请输入招标编号')
  await button('更多筛选').click()
  await code.fill('-')
  await page.getByPlaceholder('请输入招标项目').fill('工程')
  await button('查询').click()
  await page.getByRole('columnheader', { name: '开标时间' }).click()
  await page.locator('th.ascending').waitFor()
  // Pressing Delete on a tab closes it. The id is matched as an attribute because its slashes
  // would need escaping in a # selector.
  await page.locator('[id="tab-/person-workbench/recycleBin"]').press('Delete')
  const askedOnOpening = async () => {
    // The wait begins before the page opens and returns the first request, so the remembered
    // filters must be in that one and not in a later correction.
    const asked = page.waitForRequest('**/inst/recycled/list')
    await go(page, '/person-workbench/recycleBin')
    return (await asked).postDataJSON().data
  }
  expect(await askedOnOpening()).toMatchObject({ listType: 2, projName: '工程' })
  await operations.waitFor()
  expect([await page.getByPlaceholder('请输入招标项目').inputValue(), await code.inputValue()]).toEqual(['工程', '-'])
  await page.locator('th.ascending', { hasText: '开标时间' }).waitFor()

  // The third click on the heading ends the sorting.
  for (const order of ['ascending', 'descending']) await page.locator(`th.${order}`).click()
  // The heading was clicked once before, so these two clicks go from ascending to descending and
  // then to no order. Closing and reopening must keep that state as well.
  await page.locator('th.descending').waitFor({ state: 'detached' })
  await page.locator('[id="tab-/person-workbench/recycleBin"]').press('Delete')
  await askedOnOpening()
  await operations.waitFor()
  expect(await page.locator('th.ascending').count()).toBe(0)

  await signOut()
  await signIn(page, 'creator')
  const asked = await askedOnOpening()
  expect(asked).toMatchObject({ listType: 1 })
  expect(asked).not.toHaveProperty('projName')
  // The client is shared, so the first user has to be signed in again for the tests that follow.
  await signOut()
  await signIn(page, 'alone')
})

it('ends one project and archives another, and counts each in its new list', async () => {
  await go(page, '/person-workbench/editBidDoc')
  await rows.first().waitFor()
  // allTextContents() doesn't wait either, hence the wait for a row above. Both names are taken
  // now, because the first project leaves this list before the second is opened.
  const [stopped, archived] = await names()
  await go(page, '/national-bid/index')
  await page.getByRole('textbox').first().fill(archived)
  await page.keyboard.press('Enter')
  await button('已加入制标列表').waitFor()
  for (const [name, action, path, done] of [
    [stopped, '终止投标项目', 'stop', '已终止'], [archived, '归档项目', 'archive', '操作成功'],
  ] as const) {
    await go(page, '/person-workbench/editBidDoc')
    await rows.filter({ hasText: name }).getByRole('button', { name: '查看项目' }).click()
    const act = async () => {
      await button(action).click()
      // Ending a project asks for confirmation, archiving doesn't.
      if (path === 'stop') await button('确定').click()
    }
    await answerNext(client, `/lh-bidctr/uws/pe/proj_bid_flow/inst_start/${path}`, { code: 2001, message: '稍后再试' })
    await act()
    await toast('稍后再试')
    // Made after the refusal is on the screen: a message of success must not come with it. The
    // whole action is then repeated, and that time it reaches the service.
    expect(await page.getByText(done, { exact: true }).count()).toBe(0)
    await act()
    await toast(done)
  }
  await go(page, '/person-workbench/archived')
  await expect.poll(names).toContain(archived)
  await go(page, '/national-bid/index')
  // The exact match matters here, since the label "已加入制标列表" from the start of the test contains
  // this one.
  await button('加入制标列表').waitFor()
})

it('offers a finished bid for editing until it is archived', async () => {
  await go(page, '/person-workbench/myTask')
  await page.getByRole('tab', { name: /已完成/ }).click()
  // Polled because the rows of the former tab may still be shown just after the click.
  await expect.poll(() => rows.locator('.buttons').allTextContents()).toEqual(['进入编辑', '查看项目', '查看项目'])
})

it('lets the user read, but not edit, a bid that wasn\'t finished before its opening', async () => {
  const { instId } = tasksOf(service, 'alone', 50).find(({ attachments }) => !attachments[50])!
  // Puts the opening one minute before the service's own clock, so the test depends on no fixed
  // date.
  service.transaction(() => service.store.projects.patch(instId, { bidOpenTime: service.clock.text(-60_000) }))
  await go(page, `/person-workbench/projectDetail?instId=${instId}`)
  const buttons = page.locator('.process .step').getByRole('button')
  await expect.poll(() => buttons.allTextContents()).toEqual(['查看', '进入编辑'])
  await buttons.last().click()
  await page.getByText('本项目已开标').waitFor()
  await button('我知道了').click()
  await buttons.first().click()
  // This text shows that the document is open; only then does the lack of an edit button mean
  // anything.
  await page.getByText('最近保存').waitFor()
  expect(await button('编辑').count()).toBe(0)
})

it('still marks a notice as added when its bid was reopened for editing and then archived', async () => {
  const { instId, projName, steps } = tasksOf(service, 'alone', 50).find(({ attachments }) => attachments[50]?.length)!
  const operation = page.locator('.bid-card', { hasText: projName }).first().getByRole('button')
  await go(page, '/national-bid/index')
  await page.getByRole('textbox').first().fill(projName)
  await page.keyboard.press('Enter')
  await expect.poll(() => operation.textContent()).toBe('已加入制标列表')
  // Plays the reopening by giving each step the same status in the store; the patch doesn't name
  // the attachments, which the project was chosen for.
  service.transaction(() => service.store.projects.patch(instId, { steps: steps.map(step => ({ ...step, status: 10 })) }))
  await go(page, `/person-workbench/projectDetail?instId=${instId}`)
  await button('归档项目').click()
  await toast('操作成功')
  await go(page, '/national-bid/index')
  expect(await operation.textContent()).toBe('已加入制标列表')
})

it('shows no button in the place where 归档项目 is about to appear', async () => {
  const [{ instId }] = tasksOf(service, 'alone', 50)
  const release = await holdNext(client, '/lh-bidctr/uws/pe/inst/detail')
  await go(page, `/person-workbench/projectDetail?instId=${instId}`)
  await page.getByText('项目创建人').waitFor()
  // While the detail is held, the neighbouring button must be absent too, or it would stand where
  // the other one appears a moment later and catch a click meant for it.
  expect(await button('收起项目详情').count()).toBe(0)
  await release()
  for (const name of ['收起项目详情', '归档项目']) await button(name).waitFor()
})

it('loads an archived project and its files by "重试" after a failure', async () => {
  const path = '/lh-bidctr/uws/pe/inst/detail'
  await answerNext(client, path, { code: 2001, message: '稍后再试' })
  await go(page, '/person-workbench/archived')
  await rows.last().getByRole('button', { name: '查看项目' }).click()
  const retry = page.locator('aside').getByRole('button', { name: '重试' })
  await retry.waitFor()
  // Holding the second answer makes the time of loading visible, in which the button to try again
  // has to be gone.
  const release = await holdNext(client, path)
  await retry.click()
  await expect.poll(() => retry.count()).toBe(0)
  await release()
  await page.getByText('开始时间：').waitFor()
  await page.locator('aside').getByText('招标文件', { exact: true }).waitFor()
})
