/*
 * Tests the pages on which a user completes a step of a project, mostly for what happens to unsent
 * work when the service refuses, answers late or the user goes elsewhere. Pages are tabs in one
 * shared browser page, and leaving one with unsent input raises a question that giveUp() answers.
 * The projects come from the store by step and state, and the tests use them up by submitting
 * them, so order matters. Held answers create the moments at which a page might mix up two
 * projects or lose text.
 */
import { expect, it } from 'vitest'
import type { StepCode } from '@/contract/projects/project'
import type { ServicePath } from '@/contract/services'
import type { Project } from '@/service/projects/records'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openClient } from '../support/client'
import { tasksOf } from '../support/projects'
import { go } from '../support/sign-in'
import { file } from '../support/uploads'

const flow = '/lh-bidctr/uws/proj_bid_flow'
const SAVE = `${flow}/inst_start/analysis/save`
const UPLOAD = '/lh-bidctr/uws/proj/bidflow/file/upload'

const client = await forFile(openClient({ as: 'creator' }))
const { page, server: { service } } = client
const { store } = service

const button = (name: string) => page.getByRole('button', { name, exact: true })
const text = page.getByRole('textbox', { name: '分析说明' })
const result = page.locator('.agreen-result')

/**
 * Reads the store anew at each call. A project that was submitted or ended has left the list, so
 * the first entry may be another one in the next test.
 */
const projectsAt = (step: StepCode, state: Project['state'] = 'running') => tasksOf(service, 'creator', step).filter(project => project.state === state)

const open = (name: string, { instId, step }: { instId: number, step: number }, type = 'edit') =>
  go(page, `/workbench/page/${name}?instId=${instId}&type=${type}&pageCode=${step}`)

/**
 * Closes the active tab. If it holds unsent input, it stays until giveUp() or 取消 answers the
 * question.
 */
const close = () => page.locator('.tags-view .is-active .is-icon-close').click()
const giveUp = () => button('确认关闭').click()

const upload = (name: string) => page.locator('.work input[type=file]').setInputFiles(file(name))

// Each way begins with the path whose call is refused, followed by the buttons that lead to it. On
// "edit" pages the text stands on the page itself and all buttons are clicked in each attempt. On
// "watch" pages the first button opens the dialog for the opinion, and only the others are
// repeated.
it.each<[name: string, step: StepCode, state: Project['state'], type: 'edit' | 'watch', ...ways: [path: ServicePath, ...buttons: string[]][]]>([
  ['tender-auditing-page', 0, 'collected', 'edit', [SAVE, '提交审核']],
  ['analysis-review-page', 10, 'running', 'edit', [`${flow}/inst_mgr/analysis/add`, '提交审核']],
  ['analysis-review-page', 10, 'proposed', 'watch', [`${flow}/inst_start/analysis/audit`, '同意投标', '确定提交'], [`${flow}/inst_start/analysis/stop`, '项目终止', '确定提交', '确定']],
  ['enter-calculation-page', 20, 'running', 'edit', [`${flow}/inst_mgr/cost/calc/save`, '提交审核', '确认提交']],
  ['enter-calculation-audi-page', 30, 'running', 'watch', [`${flow}/inst_mgr/cost/audit/do_audit`, '同意审核', '确定提交'], [`${flow}/inst_mgr/cost/audit/do_audit`, '退回上一环节', '确定提交']],
  ['bid-decisions-page', 40, 'running', 'watch',
    [`${flow}/inst_mgr/decision/decision_audit`, '同意投标', '确定提交'],
    ['/lh-bidctr/uws/proj/bidflow/project_inf/terminate', '项目终止', '确定提交', '确定'],
    [`${flow}/inst_mgr/decision/back`, '返回上一环节', '确定']],
  ['enter-bid-review-page', 60, 'running', 'watch', [`${flow}/inst_mgr/doc_audit/do_doc_audit`, '审核通过', '确定提交'], [`${flow}/inst_mgr/doc_audit/do_doc_audit`, '退回修改', '确定']],
  ['record-submit-res-page', 70, 'running', 'edit', [`${flow}/inst_mgr/doc_submit/submit_bid_doc`, '完成并提交', '确认完成']],
  ['record-open-bid-page', 80, 'running', 'edit', [`${flow}/inst_mgr/open_bid/open_bid_save`, '保存', '确认完成']],
])('keeps what was written when the service refuses it: %s, %s, %s', async (name, step, state, type, ...ways) => {
  // A decision needs a project with a cost estimate; for other steps the condition is true at once
  // and the first project is taken.
  await open(name, projectsAt(step, state).find(({ cost }) => step !== 40 || cost)!, type)
  for (const [path, first, ...further] of ways) {
    // Limited to the visible field, as a page with two verdicts may hold more than one.
    const written = type === 'edit' ? page.locator('.work textarea').first() : page.locator('[placeholder=请输入审批意见]:visible')
    if (type === 'watch') await button(first).click()
    // The former page stays on display until this one has loaded.
    await expect.poll(() => written.inputValue()).not.toBe('写好的话')
    await written.fill('写好的话')
    for (const code of [1001, 2001]) {
      await answerNext(client, path, { code })
      // Starts listening before the clicks, since a quick answer would otherwise be missed and the
      // wait would not end.
      const answered = page.waitForResponse(response => response.url().endsWith(path))
      for (const each of type === 'edit' ? [first, ...further] : further) await button(each).click()
      await answered
      // The answer has arrived, but the page may still be dealing with it. Only when nothing is
      // busy does the check say something about the refusal.
      await expect.poll(() => page.locator('[aria-busy]').count()).toBe(0)
      expect(await written.inputValue()).toBe('写好的话')
    }
    // The dialog has to go before the next verdict's button can be clicked.
    if (type === 'watch') await page.locator('.work-dialog').getByRole('button', { name: '取消' }).click()
  }
  // Refused attempts must not show the result of a finished step. The page still holds unsent
  // text, so closing it asks.
  expect(await result.count()).toBe(0)
  await close()
  await giveUp()
})

const analyse = (project: Project) => open('tender-auditing-page', project)

it('never puts what was written for one project into another, whatever is still on its way', async () => {
  const [first, second, third] = projectsAt(0, 'collected')
  // Gives goBack() in the first round a page of the second project to return to. The second round
  // goes forward to the third project instead.
  await analyse(second)
  for (const goOn of [() => page.goBack(), () => analyse(third)]) {
    await analyse(first)
    await text.fill('第一个项目的分析')
    const releaseFile = await holdNext(client, UPLOAD)
    await upload('第一个项目.pdf')
    expect(await button('提交审核').isDisabled()).toBe(true)

    const releaseProject = await holdNext(client, '/lh-bidctr/uws/proj/bidflow/inst/detail')
    // The question comes up while the page is being left, so the navigation and the answer to it
    // have to be awaited together.
    await Promise.all([goOn(), giveUp()])
    // The heading is "-" until the project has loaded. Even then nothing of the first project may
    // be seen.
    await page.getByRole('heading', { name: '-', exact: true }).waitFor()
    expect(await page.getByText('第一个项目').count()).toBe(0)
    await releaseProject()
    // The first project's upload ends while another project is on display, and must not be
    // attached to that one.
    await releaseFile()
    await expect.poll(() => text.inputValue()).toBe('')
    await text.fill('别的项目的分析')
    const releaseSaved = await holdNext(client, SAVE)
    await button('提交审核').dblclick()
    // Leaves before the submission is answered. The late success belongs to the project left
    // behind, so the first project's page must show neither a result nor the other text.
    await Promise.all([analyse(first), giveUp()])
    await releaseSaved()
    await text.waitFor()
    expect(await text.inputValue()).toBe('')
    expect(await result.count()).toBe(0)
  }
  for (const { instId } of [second, third]) {
    // Both others were submitted with their own text and without the file, and the first one is
    // still where it was.
    expect(store.projects.get(instId)).toMatchObject({ state: 'proposed', analysis: { analysisDesc: '别的项目的分析' }, attachments: { 10: [] } })
  }
  expect(store.projects.get(first.instId)!.state).toBe('collected')
})

it('keeps typed text and uploaded files while the user reads the tender file, and reports a submission when the user is back on the page', async () => {
  // Only a project with a tender file has something to open by 查看招标文件.
  const project = projectsAt(0, 'collected').find(({ bidFlowFile }) => bidFlowFile)!
  const tab = page.getByRole('tab', { name: '投标审核' })
  await analyse(project)
  await text.fill('边看招标文件边写')
  await upload('报告.pdf')
  await button('查看招标文件').click()
  await page.waitForURL(/preview-files/)
  await tab.click()
  await page.getByText('报告.pdf').waitFor()
  expect(await text.inputValue()).toBe('边看招标文件边写')

  const release = await holdNext(client, SAVE)
  await button('提交审核').click()
  // The form is inert while it is being sent, but the button for the tender file still works.
  await page.locator('.work[inert]').waitFor()
  await button('查看招标文件').click()
  await page.waitForURL(/preview-files/)
  await release()
  // Watches the store, since the page is in the background and shows nothing yet. The result
  // appears when its tab is opened again.
  await expect.poll(() => store.projects.get(project.instId)!.state).toBe('proposed')
  expect(await result.count()).toBe(0)
  await tab.click()
  await result.getByText('投标项目已进入项目分析审核环节').waitFor()
  expect(store.projects.get(project.instId)!.attachments[10]).toHaveLength(1)
})

it('opens a step that has no data yet, and adds only one row at a double click', async () => {
  await answerNext(client, `${flow}/inst_start/analysis/detail`, { data: null })
  await open('analysis-review-page', projectsAt(10)[0])
  await text.waitFor()

  await open('record-open-bid-page', projectsAt(80)[0])
  // The page starts with one row, so two text boxes below mean that the double click added one,
  // not two.
  await button('添加').dblclick()
  await upload('开标记录.pdf')
  await page.getByText('开标记录.pdf').waitFor()
  expect(await page.getByRole('textbox', { name: '企业名称' }).count()).toBe(2)
  // The file belongs to the project as soon as it is uploaded, and can't be deleted.
  expect(await page.getByTitle('删除').count()).toBe(0)
  await close()
  await giveUp()
  // The discarded row is gone, while the file is still there, because it was stored at the upload.
  await open('record-open-bid-page', projectsAt(80)[0])
  await page.getByTitle('预览').waitFor()
  expect(await page.getByRole('textbox', { name: '企业名称' }).count()).toBe(1)
})

it('lists the receipts of an earlier visit, and none twice', async () => {
  const files = page.locator('.work .file-row')
  // The same name is uploaded in each round, and a number is added to a name already taken. Round
  // three begins with 凭证.pdf and 凭证(2).pdf, and ends with 凭证(3).pdf as the third.
  const papers = ['凭证.pdf', '凭证(2).pdf', '凭证(3).pdf']
  for (const [count, paper] of papers.entries()) {
    await open('record-submit-res-page', projectsAt(70)[0])
    // A file input may be hidden, so the wait asks only that it exists.
    await page.locator('.work input[type=file]').waitFor({ state: 'attached' })
    expect(await files.locator('.name').allTextContents()).toEqual(papers.slice(0, count))
    await upload(papers[0])
    await files.filter({ hasText: paper }).waitFor()
    // After a visit to another tab, the page has the receipt from the stored project.
    await go(page, '/desktop')
    await page.goBack()
    await files.filter({ hasText: paper }).getByTitle('预览').waitFor()
    // A receipt could show up both as uploaded and as stored. The count allows it once: one row
    // after the first round, three after the last.
    expect(await files.count()).toBe(count + 1)
    // No question follows, as a stored receipt isn't unsent input.
    await close()
  }
})

it('ends a project at its bid opening only when the outcome is recorded', async () => {
  const [project] = projectsAt(80)
  await open('record-open-bid-page', project)
  const save = async (outcome: string) => {
    await page.locator('.work .el-select').click()
    await page.getByRole('option', { name: outcome }).click()
    await button('保存').click()
    await button('确认完成').click()
  }
  await page.getByRole('textbox', { name: 'k值' }).fill('0.95')
  // Listens before saving for the details to be loaded again. The second save() waits for that, or
  // the reload could overwrite the new choice.
  const loaded = page.waitForResponse(reply => reply.url().endsWith('/open_bid/open_bid_detail'))
  await save('未记录')
  await page.getByText('保存成功').waitFor()
  await loaded
  expect(await result.filter({ visible: true }).count()).toBe(0)
  // Without an outcome, the other values are stored and the project stays open.
  expect(store.projects.get(project.instId)).toMatchObject({ state: 'running', opening: { kvalue: '0.95' } })
  await save('流标')
  await result.getByText('已结束').waitFor()
  expect(store.projects.get(project.instId)!.state).toBe('finished')
})

it('refuses a time that can\'t be read, and understands one that is written in words', async () => {
  const [project] = projectsAt(70)
  await open('record-submit-res-page', project)
  const time = page.locator('.work .texts input')
  const submit = () => button('完成并提交').click()
  // The form of this time is right, but February has no 30th day. The missing confirmation shows
  // that nothing was sent.
  await time.fill('2027-02-30 14:30')
  await submit()
  await page.getByText('请输入正确的日期').waitFor()
  expect(await button('确认完成').count()).toBe(0)
  await time.fill('2027年1月15日下午2时30分（北京时间）')
  await submit()
  await button('确认完成').click()
  await result.getByText('投标项目已进入开标环节').waitFor()
  // 下午2时30分 is 14:30, and the missing seconds become 00.
  expect(store.projects.get(project.instId)!.submission).toMatchObject({ submitTime: '2027-01-15 14:30:00' })
})

it('closes a document under review while another tab is open, and opens it again when the user comes back', async () => {
  const editor = page.locator('#EnterBidReviewPage .docx-page').first()
  const [project] = projectsAt(60)
  await open('enter-bid-review-page', project, 'watch')
  await editor.waitFor()
  // Holds the next request for the document, which is made on returning to the tab. The user
  // leaves again before the answer, so it arrives while the page is in the background and must not
  // open an editor there.
  const release = await holdNext(client, `${flow}/inst_mgr/doc_build/doc_split_onlyoffice_edit`)
  await go(page, '/desktop')
  await editor.waitFor({ state: 'detached' })
  await page.getByRole('tab', { name: '进入审核' }).click()
  await page.getByRole('heading', { name: project.projName }).waitFor()
  await go(page, '/desktop')
  await release()
  expect(await editor.count()).toBe(0)
  await page.getByRole('tab', { name: '进入审核' }).click()
  await editor.waitFor()
})

it('lets a reviewer decide although the document didn\'t load', async () => {
  const [project] = projectsAt(60)
  // Leaves first, so that the review page is opened anew and asks for the document again.
  await go(page, '/desktop')
  await answerNext(client, `${flow}/inst_mgr/doc_build/doc_split_onlyoffice_edit`, { code: 2001 })
  await open('enter-bid-review-page', project, 'watch')
  await button('重试').waitFor()
  // The verdict doesn't depend on the document, so a failed loading must not block it.
  expect(await button('审核通过').isEnabled()).toBe(true)
  await button('重试').click()
  await page.locator('#EnterBidReviewPage .docx-page').first().waitFor()
})

it('names the step that follows a verdict, also right after the former verdict was taken back', async () => {
  const [project] = projectsAt(60)
  const approve = async () => {
    await button('审核通过').click()
    await button('确定提交').click()
    await result.getByText('投标项目已进入标书递交环节').waitFor()
    await button('返回工作台').click()
    await page.waitForURL(/workbench\/home$/)
  }
  await open('enter-bid-review-page', project, 'watch')
  await approve()
  await open('enter-bid-review-page', project, 'watch')
  await button('撤回').click()
  await button('确定').click()
  // The page is opened for a second verdict only in effect: it stays the same, so approve() has to
  // wait until 撤回 is gone and the verdict buttons are back.
  await button('撤回').waitFor({ state: 'detached' })
  await approve()
})

it('leads from an agreed analysis to those who will work on it, and ends a project only when asked twice', async () => {
  const [agreed, ended] = projectsAt(10, 'proposed')
  await open('analysis-review-page', agreed, 'watch')
  await button('同意投标').click()
  await button('确定提交').click()
  // The question mark of the address is escaped, as it would otherwise make the letter before it
  // optional. Both the verdict and 指派人员 have to lead here.
  const assigning = new RegExp(`AssignPersonnel\\?instId=${agreed.instId}&type=0&pageCode=0$`)
  await page.waitForURL(assigning)
  await page.goBack()
  await button('指派人员').click()
  await page.waitForURL(assigning)

  await open('analysis-review-page', ended, 'watch')
  await button('项目终止').click()
  await button('确定提交').click()
  // Cancelling the second question leaves the project as it was and returns to the first dialog,
  // from which 确定提交 asks again.
  await page.locator('.work-confirm').getByRole('button', { name: '取消' }).click()
  expect(store.projects.get(ended.instId)!.state).toBe('proposed')
  await button('确定提交').click()
  await button('确定').click()
  await page.getByText('项目已关闭').waitFor()
  await result.getByText('投标项目已进入回收站').waitFor()
})

it('asks before a page with unsent text is closed, but not if nothing was typed or all was submitted', async () => {
  // Waits for the tab to vanish, which would time out if a question had come up.
  const closed = (title: string) => page.getByRole('tab', { name: title, exact: true }).waitFor({ state: 'detached' })
  // The form rounds the fees as it loads them, which must not count as typed.
  await answerNext(client, `${flow}/inst_mgr/cost/calc/detail`, { data: { bidEntryFee: '300.00', bidFormFee: '0.126' } })
  await open('enter-calculation-page', projectsAt(20)[0])
  // The fees must have been loaded and rounded before the tab is closed, or the test would show
  // nothing about them.
  await expect.poll(() => page.getByRole('textbox', { name: '投标报名费' }).inputValue()).toBe('300.00')
  await close()
  await closed('进入成本测算')

  await open('analyze-bidding-projects-page', projectsAt(0, 'collected')[0])
  await text.fill('写好的话')
  await close()
  await button('取消').click()
  expect(await text.inputValue()).toBe('写好的话')
  await button('提交审核').click()
  await page.getByText('提交成功').waitFor()
  // The text is still that of the user, but it was submitted, so the tab closes without a
  // question.
  await close()
  await closed('分析招标项目')
})

it('asks about a comment that isn\'t sent yet before a finished step ends its page', async () => {
  const comment = page.getByPlaceholder('请输入留言')
  await open('enter-calculation-audi-page', projectsAt(30)[0], 'watch')
  await comment.fill('保函费偏高')
  await button('同意审核').click()
  // 取消 keeps the page and the comment and gives no verdict, so 同意审核 can be clicked again. Only
  // after the comment is given up does the dialog for the verdict open.
  await button('取消').click()
  expect(await comment.inputValue()).toBe('保函费偏高')
  await button('同意审核').click()
  await giveUp()
  await button('确定提交').click()
  await button('返回工作台').click()
  await page.waitForURL(/workbench\/home$/)
})

it('keeps the next step and the reason of a return in sight in a small window', async () => {
  const project = projectsAt(20).at(-1)!
  // Twenty characters, twenty times: 400 in all, beside a project name of 76 characters, so that
  // both take many lines.
  const returned = '测算依据不足，请补充主要材料的询价记录。'.repeat(20)
  // Copies the steps and changes only step 20, leaving the stored objects untouched until patch()
  // replaces them.
  const steps = project.steps.map(step => step.code === 20 ? { ...step, status: 5 as const, returned } : step)
  service.transaction(() => store.projects.patch(project.instId, { steps, projName: '福州市仓山区综合管廊及配套道路新建工程'.repeat(4) }))
  await page.setViewportSize({ width: 1280, height: 720 })
  await open('enter-calculation-page', project)
  await page.getByText(returned).waitFor()
  const { y, height } = (await button('提交审核').boundingBox())!
  // The lower edge of the button has to lie inside the window: y 660 and height 40 would give 700,
  // which fits into 720.
  expect(y + height).toBeLessThan(720)
  await button('收起项目详情').click()
  expect(await page.getByText(returned).isVisible()).toBe(true)
  // The page is shared, so the larger window is set again for whatever follows.
  await page.setViewportSize({ width: 1600, height: 900 })
})
