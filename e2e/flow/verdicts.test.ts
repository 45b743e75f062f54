/*
 * Lets a reviewer judge projects in one browser page while colleagues change them, either in a
 * second page or directly in the service's store. Each test opens a project for the reviewer,
 * changes it meanwhile and then submits the verdict. The step kept in the store shows whether the
 * verdict was taken, and a passing message tells the reviewer of new content. The tests share the
 * reviewer's page and the service, so what one leaves behind is there for the next.
 */
import { expect, it } from 'vitest'
import { actorOn } from '@/service/projects/flow/actor'
import { tell } from '@/service/projects/flow/journal'
import { move, type Action } from '@/service/projects/flow/machine'
import { sampleUser, type SampleAccount } from '@/service/samples/people'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openBeside, openClient } from '../support/client'
import { tasksOf } from '../support/projects'
import { go } from '../support/sign-in'

const EVENTS = '/lh-bidctr/uws/proj/bidflow/dynamic/list'

/** The test sets the reviewer's clock ahead, but not the service's, so the sign-in has to last longer. */
const client = await forFile(openClient({ as: 'supervisor', clock: true, settings: { accessTokenLife: 48 * 3_600_000 } }))
const { page: reviewer, server: { service } } = client
const estimator = await openBeside(client, 'estimator')

type Page = typeof reviewer
/**
 * Playwright matches part of a name by default, so without exact '确定' would also find '确定提交'.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
/**
 * Starts each click only after the one before has finished: press(page, '撤回', '确认') clicks 撤回 and
 * then 确认. A failed click stops the rest.
 */
const press = (page: Page, ...names: string[]) => names.reduce((before, name) => before.then(() => button(page, name).click()), Promise.resolve())
const opinion = reviewer.getByPlaceholder('请输入审批意见').filter({ visible: true })
const updated = reviewer.getByText('内容已更新，请重新审核')
/**
 * Waiting for the message to vanish keeps the next call from mistaking it for a new one.
 */
const isTold = async () => {
  await updated.waitFor()
  await updated.waitFor({ state: 'detached' })
}
const stepOf = ({ instId }: { instId: number }) => service.store.projects.get(instId)!.step

it('takes no verdict on an estimate that its reviewer hasn\'t seen', async () => {
  // The estimator takes this estimate back below, so it has to be one that this user finished.
  const [project] = tasksOf(service, 'supervisor', 30).filter(({ steps }) => steps[1].finishedBy === sampleUser(service, 'estimator').userId)
  const { instId } = project
  const open = () => go(estimator, `/workbench/page/enter-calculation-page?instId=${instId}&type=edit&pageCode=20`)
  /** The colleague takes the estimate back and hands it in again. */
  const estimate = async (fee: string) => {
    await open()
    await press(estimator, '撤回', '确认')
    await estimator.getByRole('textbox', { name: '投标报名费' }).fill(fee)
    await press(estimator, '提交审核', '确认提交', '返回工作台')
  }
  // The sum holds 1246 besides the fee: 1000400 gives 1001646.00, and 2000400 gives 2001646.00.
  const total = (sum: string) => reviewer.locator('output', { hasText: sum }).waitFor()

  await go(reviewer, `/workbench/page/enter-calculation-audi-page?instId=${instId}&type=watch&pageCode=30`)
  await press(reviewer, '同意审核')
  await opinion.fill('费用合理')
  // The estimate changes while the reviewer's dialog is open, so the verdict below rests on the
  // old sum and the step has to stay 30.
  await estimate('1000400')
  await press(reviewer, '确定提交')
  await isTold()
  await total('￥1001646.00')
  expect(stepOf(project)).toBe(30)

  // Whoever comes back to the page learns of a new estimate before the next verdict.
  await go(reviewer, '/desktop')
  await estimate('2000400')
  await reviewer.getByRole('tab', { name: '进入成本审核' }).click()
  await isTold()
  await total('￥2001646.00')

  await press(reviewer, '同意审核')
  expect(await opinion.inputValue()).toBe('费用合理')
  // When the page can't find out what has changed, it must not send the verdict.
  await answerNext(client, EVENTS, { code: 1001, message: '暂时不能查询' })
  await press(reviewer, '确定提交')
  await reviewer.getByText('暂时不能查询').first().waitFor()
  // Cancelling while the question is out drops the verdict: the late answer must not submit it.
  // The wait for the last busy element keeps the step from being checked too early.
  const release = await holdNext(client, EVENTS)
  await press(reviewer, '确定提交', '取消')
  await release()
  await expect.poll(() => reviewer.locator('[aria-busy]').count()).toBe(0)
  expect(stepOf(project)).toBe(30)

  // Loaded before the verdict, this page still offers to take the estimate back when the project
  // has moved on to 40.
  await open()
  await button(estimator, '撤回').waitFor()

  // A verdict counts also while the page is still asking what has changed since its user left.
  await go(reviewer, '/desktop')
  const show = await holdNext(client, '/lh-bidctr/uws/proj/bidflow/inst/detail')
  await reviewer.getByRole('tab', { name: '进入成本审核' }).click()
  const answer = await holdNext(client, EVENTS)
  const asked = () => reviewer.waitForRequest(request => request.url().endsWith(EVENTS))
  // Each wait for a request is set up before the act that causes it. The first request for events
  // goes out while the project's details are held, the second once show() has let them arrive, and
  // only then is the first one answered.
  await Promise.all([asked(), press(reviewer, '同意审核', '确定提交')])
  await Promise.all([asked(), show()])
  await answer()
  await press(reviewer, '返回工作台')
  expect(stepOf(project)).toBe(40)

  // It is too late to take the estimate back: the page shows where the project is now.
  await press(estimator, '撤回', '确认')
  await button(estimator, '撤回').waitFor({ state: 'detached' })
})

it('accepts a verdict on a bid although a colleague has commented meanwhile, but not if the bid was written anew', async () => {
  const [project] = tasksOf(service, 'creator', 60)
  const { instId } = project
  const userOf = (who: SampleAccount) => sampleUser(service, who).userId
  // Step 60 needs two reviewers, so that the administrator can send the bid back while the
  // supervisor is judging it. The specialist then has to finish step 50 again.
  const executors = { 50: [userOf('specialist')], 60: [userOf('supervisor'), userOf('administrator')] }
  // With an action the project is moved in that user's name; without one only a comment is left.
  // The project is read again on each call, because earlier calls may have changed it.
  const act = (who: SampleAccount, action?: Action) => service.transaction(() => {
    const now = service.store.projects.get(instId)!
    const actor = actorOn(service, now, userOf(who))!
    if (action) move(service, actor, now, action)
    else tell(service, actor, now, 60, '发表了留言', '请尽快审核')
  })
  service.transaction(() => service.store.projects.patch(instId, {
    steps: project.steps.map(step => step.code === 50 || step.code === 60 ? { ...step, executors: executors[step.code] } : step),
  }))

  await go(reviewer, `/workbench/page/enter-bid-review-page?instId=${instId}&type=watch&pageCode=60`)
  await press(reviewer, '审核通过')
  await opinion.fill('可以递交')
  // These two moves end at step 60 again, so the step alone can't tell that the document is a new
  // one.
  act('administrator', 'returnReview')
  act('specialist', 'finishDocument')
  await press(reviewer, '确定提交')
  await isTold()
  expect(stepOf(project)).toBe(60)
  act('administrator')
  await press(reviewer, '审核通过', '确定提交', '返回工作台')
  expect(stepOf(project)).toBe(70)

  // The reviewer takes the verdict back, and goes to another tab before that is answered. At the return, the bid can be judged again.
  await reviewer.waitForURL(/#\/workbench\/home$/)
  await go(reviewer, `/workbench/page/enter-bid-review-page?instId=${instId}&type=watch&pageCode=60`)
  const answer = await holdNext(client, '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_audit/doc_recall')
  await press(reviewer, '撤回', '确定')
  await go(reviewer, '/desktop')
  await answer()
  await reviewer.getByText('撤销成功').waitFor()
  await reviewer.getByRole('tab', { name: '进入审核' }).click()
  await button(reviewer, '审核通过').waitFor()
  expect(stepOf(project)).toBe(60)

  // A colleague has sent the bid back. While a part of it is corrected, there is no finished document to be read.
  act('administrator', 'returnReview')
  const { attachments } = service.store.projects.get(instId)!
  service.transaction(() => service.store.projects.patch(instId, { attachments: { ...attachments, 50: [] } }))
  await go(reviewer, '/desktop')
  await reviewer.getByRole('tab', { name: '进入审核' }).click()
  await reviewer.getByText('标书正在修改').waitFor()
})

it('ends no project that a colleague has just decided to bid for', async () => {
  const { userId } = sampleUser(service, 'supervisor')
  const [project] = tasksOf(service, 'administrator', 40).filter(({ group }) => group?.headUserId === userId)
  const { instId } = project
  // The reviewer joins the executors of step 40 and the others stay, so either side can decide.
  service.transaction(() => service.store.projects.patch(instId, {
    steps: project.steps.map(step => step.code === 40 ? { ...step, executors: [userId, ...step.executors] } : step),
  }))
  await go(reviewer, `/workbench/page/bid-decisions-page?instId=${instId}&type=watch&pageCode=40`)
  await press(reviewer, '项目终止')
  await opinion.fill('利润太低')
  service.transaction(() => {
    const now = service.store.projects.get(instId)!
    move(service, actorOn(service, now, sampleUser(service, 'administrator').userId)!, now, 'decide', { note: '可以投标' })
  })
  // When the reviewer comes back after ten minutes, the page behind the dialog shows the colleague's decision.
  await reviewer.clock.runFor(1000)
  // Puts the page's clock 600000 ms, or ten minutes, ahead of its own present time without firing
  // timers. The mouse move is then the first sign that the user is back.
  await reviewer.clock.setSystemTime(await reviewer.evaluate(() => Date.now() + 600_000))
  await reviewer.mouse.move(400, 5)
  await button(reviewer, '项目终止').waitFor({ state: 'detached' })
  // The dialog has outlived the update behind it, so it can still submit. The project must
  // nevertheless stay running at step 50.
  await press(reviewer, '确定提交', '确定')
  await isTold()
  expect(service.store.projects.get(instId)).toMatchObject({ state: 'running', step: 50 })
  await button(reviewer, '项目终止').waitFor({ state: 'detached' })
})
