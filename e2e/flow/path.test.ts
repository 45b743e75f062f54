/*
 * Leads one project through the whole flow, from its analysis to the bid opening, with three
 * members who each work on a page of their own. Group and project are made beforehand by direct
 * calls to the service, in begin(). After that, the steps repeat one pattern: enter() opens the
 * current step from the time line, press() or give() completes it, and ends() checks where the
 * project has gone. The order can't be changed, because a step opens only when the one before it
 * has moved the project on.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import type { RequestOf, ServicePath } from '@/contract/services'
import { mainCompany, sampleAccounts, sampleUser, type SampleAccount } from '@/service/samples/people'
import { callsTo } from '@/service/testing'
import { forFile, openBeside, openClient } from '../support/client'
import { go } from '../support/sign-in'

const flow = '/lh-bidctr/uws/proj_bid_flow'

const client = await forFile(openClient({ as: 'specialist', settings: { joiningTime: 0 } }))
const [estimator, supervisor] = await Promise.all([openBeside(client, 'estimator'), openBeside(client, 'supervisor')])
const specialist = client.page
const { call, signIn } = callsTo(client.server)

/**
 * Signs in anew as the given person for each call, so that colleagues can take turns. A refusal
 * fails the test at once and names the path and the service's message. The type of the path
 * decides which request is accepted.
 */
async function ask<Path extends ServicePath>(who: SampleAccount, path: Path, request: RequestOf<Path>) {
  const { code, message, data } = await call(path, request, await signIn(sampleAccounts[who].mobile))
  expect(code, `${path}: ${message}`).toBe(0)
  return data
}

/** Makes a new bid group, and a project that is entered by hand and given to it. */
async function begin() {
  const { service } = client.server
  // Joins company and user: company 7 and user 42 would give "7_42".
  const key = (who: SampleAccount) => `${mainCompany(service).entId}_${sampleUser(service, who).userId}`
  const executor = (who: SampleAccount) => [{ userId: sampleUser(service, who).userId, userKey: key(who), realName: '', avatar: {} }]
  // The map names executors for seven steps, but nobody for the review of the cost estimate. The
  // supervisor does that below, as the leader of the group.
  await ask('creator', '/lh-bidctr/uws/ent/user_group/create', {
    groupName: '溪源项目组', groupSummary: '', leaderUserKey: key('supervisor'),
    groupUserKeyList: [key('specialist'), key('estimator'), key('supervisor')], flowTpltSnsId: 101,
    flowNodeClaimUsersMap: {
      analysis_service: executor('specialist'), cost_calc_service: executor('estimator'), decision_audit_service: executor('supervisor'),
      doc_build_service: executor('specialist'), doc_audit_service: executor('supervisor'), submit_bid_doc_service: executor('specialist'),
      open_bid_service: executor('specialist'),
    },
  })
  // The id of the new group isn't taken from the answer to its creation but looked up by name, so
  // the search word has to fit the name given above.
  const { list: [{ groupId }] } = await ask('creator', '/lh-bidctr/uws/ent/user_group/list', { searchWord: '溪源' })
  // The project's id is fetched first and handed to the creation. The creator, not the specialist,
  // then gives the project to the group.
  const instId = await ask('specialist', `${flow}/inst_start/generation/id`, {})
  await ask('specialist', `${flow}/inst_start/create`, {
    instId, projName: '溪源片区道路工程', projCode: 'XY-01', bidOpenTime: service.clock.text(10 * 86_400_000),
    bidApplyTimeEnd: '', secBudget: 1200, cityCode: '350100', ownerName: '溪源城投', bidFlowFile: {},
  })
  await ask('creator', `${flow}/inst_start/draft/create`, { instId, userGroupId: groupId })
  return instId
}

// A single long test, since its steps depend on each other; it has 300,000 ms, which is five
// minutes.
it('leads a project through the hands of all its members, also when they take something back', async () => {
  const instId = await begin()
  /** Opens the project's time line, and from there the page of the current step. */
  async function enter(page: Page, step: string) {
    await go(page, `/workbench/page/view-decisions-page?instId=${instId}`)
    const current = page.locator('.bidding-process .current')
    // Anchored at both ends, because 成本测算 is also the beginning of 成本测算审核. The wait also covers
    // the time until a colleague's result shows up as the current step.
    await current.locator('.stop', { hasText: new RegExp(`^${step}$`) }).waitFor()
    await current.getByRole('button').click()
  }

  const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

  // Gives a verdict with an opinion. The button that confirms it differs: returning a document has
  // 确定 instead of 确定提交.
  async function give(page: Page, verdict: string, confirm = '确定提交') {
    await press(page, verdict)
    await page.getByPlaceholder('请输入审批意见').fill(`意见：${verdict}`)
    await press(page, confirm)
  }

  /** Checks the result of a step and where the project is said to be now, and goes back to the workbench. */
  async function ends(page: Page, title: string, whereTo: string) {
    // The exact title tells a finished estimate from its finished review, which has the same words
    // and two more characters.
    await page.getByRole('heading', { name: title, exact: true }).waitFor()
    await page.getByText(whereTo, { exact: true }).waitFor()
    await press(page, '返回工作台')
    await page.waitForURL(/#\/workbench\/home$/)
  }
  const inStep = (name: string) => `投标项目已进入${name}环节`

  await enter(specialist, '项目分析')
  await press(specialist, '提交审核')
  await specialist.getByText('请输入分析说明', { exact: true }).waitFor()
  await specialist.getByRole('textbox', { name: '分析说明' }).fill('资质满足，建议投标')
  await press(specialist, '提交审核')
  await ends(specialist, '已完成「溪源片区道路工程」分析招标项目', inStep('成本测算'))

  const estimate = async () => {
    await press(estimator, '提交审核')
    await press(estimator, '确认提交')
    await ends(estimator, '已完成「溪源片区道路工程」成本测算', inStep('成本测算审核'))
  }
  await enter(estimator, '成本测算')
  // The total is 0.30 only if the third fee is cut to 99999999: 0.1 + 0.2 + 99999999 - 99999999.
  // The sum must also hide the binary error of 0.1 + 0.2. Tab leaves the field, so that its value
  // is taken over.
  for (const [fee, amount] of [['投标报名费', '0.1'], ['标书费', '0.2'], ['保函费', '123456789'], ['其他费用', '-99999999']]) {
    await estimator.getByRole('textbox', { name: fee }).fill(amount)
    await estimator.keyboard.press('Tab')
  }
  await estimator.getByText('￥0.30', { exact: true }).waitFor()
  await estimate()
  await go(estimator, `/workbench/page/enter-calculation-page?instId=${instId}&type=watch&pageCode=20`)
  await press(estimator, '撤回')
  await press(estimator, '确认')
  await estimator.getByText('撤回成功').waitFor()
  // The corrected estimate can be handed in on the same page on which the former one was taken back.
  await estimate()

  await enter(supervisor, '成本测算审核')
  // The reviewer has to see the same total that the estimator handed in.
  await supervisor.getByText('￥0.30', { exact: true }).waitFor()
  await give(supervisor, '退回上一环节')
  await ends(supervisor, '已退回「溪源片区道路工程」成本测算审核', inStep('成本测算'))
  // After a return, the estimator hands in the stored fees again without typing them.
  await enter(estimator, '成本测算')
  await estimate()
  await enter(supervisor, '成本测算审核')
  await give(supervisor, '同意审核')
  await ends(supervisor, '已完成「溪源片区道路工程」成本测算审核', inStep('决策'))

  await enter(supervisor, '决策')
  await give(supervisor, '同意投标')
  await ends(supervisor, '已完成「溪源片区道路工程」投标决策', inStep('编辑标书'))

  // Runs twice, because the reviewer sends the document back the first time.
  const editDocument = async () => {
    await enter(specialist, '编辑标书')
    await press(specialist, '完成编辑标书')
    await press(specialist, '确定')
    await ends(specialist, '已完成「溪源片区道路工程」在线编辑标书', inStep('标书审核'))
  }
  await editDocument()
  await enter(supervisor, '标书审核')
  // The document has to be on display before a verdict is given.
  await supervisor.locator('#EnterBidReviewPage .docx-page').first().waitFor()
  await give(supervisor, '退回修改', '确定')
  await ends(supervisor, '已退回「溪源片区道路工程」标书审核', inStep('编辑标书'))
  await editDocument()
  await enter(supervisor, '标书审核')
  await give(supervisor, '审核通过')
  await ends(supervisor, '已完成「溪源片区道路工程」标书审核', inStep('标书递交'))

  const submit = async () => {
    await press(specialist, '完成并提交')
    await press(specialist, '确认完成')
    await ends(specialist, '已完成「溪源片区道路工程」递交标书阶段', inStep('开标'))
  }
  await enter(specialist, '标书递交')
  await press(specialist, '确定')
  await specialist.getByText('签章成功').waitFor()
  // Leaves the page between signing and submitting: submit() doesn't sign again, so the signature
  // must have been stored.
  await go(specialist, '/desktop')
  await enter(specialist, '标书递交')
  await submit()
  await go(specialist, `/workbench/page/record-submit-res-page?instId=${instId}&type=watch&pageCode=70`)
  await press(specialist, '撤回')
  await press(specialist, '确定')
  await specialist.getByText('任务撤销成功').waitFor()
  // As with the estimate, the page offers the submission again after it was taken back, without a
  // new enter().
  await submit()

  await enter(specialist, '开标')
  await specialist.getByText('请选择开标结果').click()
  await specialist.getByRole('option', { name: '已中标' }).click()
  await press(specialist, '保存')
  await press(specialist, '确认完成')
  await ends(specialist, '已完成「溪源片区道路工程」开标阶段', '已结束')
  // The empty object demands one competitor but says nothing of its values.
  expect(client.server.service.store.projects.get(instId)).toMatchObject({ state: 'finished', opening: { competitorList: [{}] } })
}, 300_000)
