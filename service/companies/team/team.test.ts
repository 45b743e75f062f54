/*
 * These tests drive a running service over HTTP, as its clients do, and look into its store where
 * an answer would not show enough. One service is started for all of them, so records, roles and
 * the clock carry over from test to test. They keep apart by using different phone numbers and
 * sample accounts, and a new test should bring its own. A sign-in yields a token, which then says
 * who makes each call.
 */
import { afterAll, beforeAll, expect, it } from 'vitest'
import type { Id } from '@/contract/envelope'
import { mainCompany, sampleAccounts, type SampleAccount } from '../../samples/people'
import { startTestService, type TestService } from '../../testing'

const companies = '/lh-comp/uws/ent_rbac/ent/bind/detail'
const papers = '/lh-comp/uws/ent/auth/draft_detail'
const handIn = '/lh-comp/uws/ent/auth/ent/auth/apply'
const join = '/lh-comp/uws/ent_rbac/ent/join/apply'
const ownRequests = '/lh-comp/uws/ent_rbac/ent/apply/list'
const requests = '/lh-comp/uws/ent_rbac/ent/user/mgr/invite/list'
const decide = '/lh-comp/uws/ent_rbac/ent/user/mgr/apply/dispose'
const members = '/lh-comp/uws/ent_rbac/ent/user/mgr/list'
const invite = '/lh-comp/uws/ent_rbac/ent/user/mgr/invite'
const remove = '/lh-comp/uws/ent_rbac/ent/user/mgr/delete'
const sendNotice = '/lh-comp/uws/ent/notice/send'
const received = '/lh-comp/uws/ent/notice/user_notice_list'

let service: TestService
beforeAll(async () => { service = await startTestService({ settings: { codesBeforeCaptcha: 100 } }) })
afterAll(() => service.stop())

const signIn = (who: SampleAccount) => service.signIn(sampleAccounts[who].mobile)

/**
 * Signs in a phone number that needs no sample account. typed turns the answer to the first call
 * into the fields that the second one has to send back.
 */
async function signInByCode(mobile: string) {
  const { data } = await service.call('/lh-usrctr/pws/usrctr/mobile_loginflow/do_sms_code_send', { mobile, bsiCode: 'login' })
  return (await service.call('/lh-usrctr/pws/usrctr/mobile_loginflow/do_sms_code_login', { mobile, bsiCode: 'login', ...service.typed(data) })).data.token
}

/**
 * Decides a certification in place of the outside reviewer. The application must have been handed
 * in before, under exactly this name.
 */
async function review(entName: string, decision: object) {
  const { certId } = service.service.store.certifications.find(each => each.texts.entName === entName)!
  const response = await fetch(`${service.address}/stand-in/certification`, {
    method: 'POST', headers: { 'Content-Type': 'application/json' }, body: JSON.stringify({ certId, ...decision }),
  })
  // Checked here, so that a failed review shows at once and not as a puzzling state later in the
  // test.
  expect(response.status).toBe(200)
}

it('leads a newcomer from the first application to a certified company', async () => {
  const token = await signInByCode('13933330001')
  // One row of three numbers for each company of the user, so that a whole step can be compared at
  // a glance.
  const state = async () => (await service.call(companies, {}, token)).data.map(({ entStatus, auditStepStatus, dftStatus }) => [entStatus, auditStepStatus, dftStatus])
  // The tags in the name are there for the last check of this test, on the message text.
  const form = { entName: '新城建设<b>有限</b>公司', legalName: '张三', busiTermType: 2, busiLicImgJsnary: [] }

  // Nothing is stored for the newcomer yet. Saving a draft is what turns isMainUser to true below,
  // still without any review status.
  expect((await service.call(papers, {}, token)).data).toEqual({ auditStepStatus: null, isMainUser: false })
  await service.call('/lh-comp/uws/ent/auth/save_draft', { legalName: '张三' }, token)
  expect((await service.call(papers, {}, token)).data).toMatchObject({ legalName: '张三', auditStepStatus: null, isMainUser: true })
  // Only the name differs from the form that is accepted next, so the refusal can come from
  // nothing else.
  expect(await service.call(handIn, { ...form, entName: '鹿溪建工集团有限公司' }, token)).toMatchObject({ code: 1001, message: '该企业已存在' })
  expect((await service.call(handIn, form, token)).code).toBe(0)
  // The last 0 says that the company isn't the current one. settleCurrentCompany picks certified
  // companies only, so it turns to 1 after the review has passed.
  expect(await state()).toEqual([[2, 0, 0]])
  expect(await service.call(handIn, form, token)).toMatchObject({ code: 1001, message: '审核中，暂不能修改' })

  // A refusal has to give its reason back to the applicant and open the form again, which was
  // locked during the review.
  await review(form.entName, { passed: false, reason: '执照不清晰' })
  expect((await service.call(papers, {}, token)).data).toMatchObject({ auditStepStatus: 2, authFailReason: '执照不清晰' })
  expect((await service.call(handIn, form, token)).code, 'again, for the same company').toBe(0)
  await review(form.entName, { passed: true })
  expect(await state()).toEqual([[1, 1, 1]])

  const { data } = await service.call('/lh-comp/uws/msgctr/user_msg_inf/do_user_msg_rcd_query', { srcType: 'sys' }, token)
  // The newest message comes first, so list[0] below is the one about the passed review.
  expect(data.list.map(message => message.msgTitle)).toEqual(['企业认证已通过', '企业认证未通过'])
  expect(data.list[0].msgCtt).not.toContain('<b>')
})

it('a renamed company bids under its new name, unless another name was entered for its bids', async () => {
  const token = await signInByCode('13933330009')
  const base = '/lh-bidctr/uws/bs_inf/enterprise_inf_mgr'
  // Applies under the given name, lets it pass, and returns the name that the company then bids
  // under.
  const certified = async (entName: string) => {
    await service.call(handIn, { entName }, token)
    await review(entName, { passed: true })
    return (await service.call(`${base}/ent_info_get`, {}, token)).data.enterpriseName
  }
  expect(await certified('远山建设有限公司')).toBe('远山建设有限公司')
  // Saving bank details must not count as entering a name for bids: the next renaming still has to
  // come through.
  await service.call(`${base}/do_bank_info_edit`, { bankFullname: '海丝银行' }, token)
  expect(await certified('远山建工有限公司')).toBe('远山建工有限公司')
  // From here on the entered name stays, whatever the company is called.
  await service.call(`${base}/do_info_edit`, { enterpriseName: '远山建工有限公司福州分公司' }, token)
  expect(await certified('远山集团有限公司')).toBe('远山建工有限公司福州分公司')
})

it('lets people join a company once their request is accepted, or at once if the company reviews no requests', async () => {
  const [token, administrator] = [await signIn('alone'), await signIn('administrator')]
  // Takes the first hit, so the names searched for have to be distinct enough among the sample
  // companies.
  const find = async (entName: string) => (await service.call('/lh-comp/uws/ent/entau_search/do_query', { entName }, token)).data.list[0]
  const ask = async (entName: string) => service.call(join, { entId: (await find(entName)).entId, realName: '王小明' }, token)
  const states = async () => (await service.call(ownRequests, {}, token)).data.list.map(({ entName, stepStatus }) => [entName, stepStatus])

  expect((await ask('鹿溪建工集团有限公司')).code).toBe(0)
  // A second request while the first one waits is refused, and the list below still holds a single
  // one.
  expect((await ask('鹿溪建工集团有限公司')).message).toBe('您的加入申请正在等待审核')
  expect(await states()).toEqual([['鹿溪建工集团有限公司', 1]])
  const { data: waiting } = await service.call(requests, { stepStatus: 1, realName: '王小明' }, administrator)
  expect(waiting).toMatchObject({ total: 1, list: [{ dataType: 2, bindPhone: sampleAccounts.alone.mobile }] })
  // The request is decided by the user id from the administrator's list, not by the id of the
  // request.
  await service.call(decide, { status: 2, userIdList: [waiting.list[0].userId] }, administrator)
  expect(await states()).toEqual([['鹿溪建工集团有限公司', 2]])
  expect((await ask('鹿溪建工集团有限公司')).message).toBe('您已是该企业的成员')

  // This company reviews no requests, so the user is a member right after asking, without any
  // decision in between.
  await ask('云岭路桥工程有限公司')
  // The company joined first stays the current one, with 1, since settleCurrentCompany changes
  // nothing while the user still belongs to it.
  expect((await service.call(companies, {}, token)).data.map(each => [each.enterpriseName, each.roleName, each.dftStatus]))
    .toEqual([['鹿溪建工集团有限公司', '团队成员', 1], ['云岭路桥工程有限公司', '团队成员', 0]])

  // The name is stored with full-width brackets and searched for with ordinary ones. The search
  // has to treat them as equal.
  const { entId } = await find('云岭路桥工程有限公司')
  service.service.transaction(() => service.service.store.companies.patch(entId, { enterpriseName: '云岭（集团）有限公司' }))
  expect(await find('云岭(集团)有限公司')).toMatchObject({ entId })
})

it('the owner of a phone number that was added becomes a member at the first sign-in; a member is removed only if somebody takes over their work', async () => {
  const creator = await signIn('creator')
  const mobile = '13933330002'
  const state = async () => (await service.call(members, { realName: '李新' }, creator)).data.list.map(member => member.jobStepStatus)
  await service.call(invite, { realName: '李新', bindPhone: mobile }, creator)
  expect(await service.call(invite, { realName: '李新', bindPhone: mobile }, creator)).toMatchObject({ message: '该手机号已在团队中' })
  // 4 stands while nobody has signed in with the number. takeKeptPlaces sets it to 1 at the
  // sign-in below.
  expect(await state()).toEqual([4])
  await signInByCode(mobile)
  expect(await state()).toEqual([1])

  const { data: { list: [estimator] } } = await service.call(members, { realName: sampleAccounts.estimator.name }, creator)
  const { data: { list: [heir] } } = await service.call(members, { realName: '李新' }, creator)
  // The estimator has to head a department here, or there would be no work to take over and the
  // removal without an heir would go through.
  const { data: left } = await service.call('/lh-comp/uws/ent_rbac/ent/user/mgr/delete/preview', { entUserId: estimator.entUserId }, creator)
  expect(left.hasDept).toBe(true)
  expect((await service.call(remove, { entUserId: estimator.entUserId }, creator)).code, 'without an heir').toBe(1001)
  // One person takes over all three kinds of work, so the same id is sent under each name.
  const deptUserId = heir.userId
  expect((await service.call(remove, { entUserId: estimator.entUserId, instUserId: deptUserId, groupUserId: deptUserId, deptUserId }, creator)).code).toBe(0)
  const { data: departments } = await service.call('/lh-comp/uws/ent_rbac/ent/dept/mgr/list', { deptName: '造价部' }, creator)
  expect(departments).toMatchObject([{ deptHeadUserId: heir.userId, deptHeadNickname: '李新' }])
  // The estimator is in no company from here on. Later tests can't use this account as a member.
  expect((await service.call(companies, {}, await signIn('estimator'))).data).toEqual([])
})

it('a signed-in user whose phone number is added becomes a member as soon as they open their companies or apply', async () => {
  const creator = await signIn('creator')
  const { entId } = mainCompany(service.service)
  // Each round has its own number and one path, since any of the three calls would claim the place
  // and hide a fault in the others.
  for (const [mobile, path] of [['13933330004', companies], ['13933330005', ownRequests], ['13933330006', join]] as const) {
    // The sign-in comes before the invitation. The other way round it would claim the place
    // itself, and the call under test would have nothing to do.
    const token = await signInByCode(mobile)
    await service.call(invite, { realName: '赵新', bindPhone: mobile }, creator)
    await service.call(path, { entId, realName: '赵小新' }, token)
    const { store } = service.service
    const { userId, currentEntId } = store.users.find(({ bindPhone }) => bindPhone === mobile)!
    expect(currentEntId).toBe(entId)
    // A single record must be left, under the name that the company entered and not the one that
    // the user typed, 赵小新.
    expect(store.members.filter(member => member.bindPhone === mobile)).toMatchObject([{ userId, realName: '赵新', jobStepStatus: 1 }])
    // After the join call too, no request may wait for somebody who is already a member.
    expect(store.joinRequests.filter(each => each.userId === userId && each.stepStatus === 1)).toEqual([])
  }
})

it('decides several join requests together or not at all', async () => {
  const [creator, administrator] = [await signIn('creator'), await signIn('administrator')]
  // A large page, so that the comparisons below see all waiting requests and not just the first
  // few.
  const waiting = async () => (await service.call(requests, { stepStatus: 1, pageSize: 100 }, creator)).data.list.map(({ userId }) => userId)
  const before = await waiting()
  // Needs at least two waiting requests. From [a, b, c] this takes b as second and c as first, so
  // that accepting c leaves [a, b].
  const [second, first] = before.slice(-2)
  expect((await service.call(decide, { status: 2, userIdList: [first] }, administrator)).code).toBe(0)
  // first is decided already, which makes the whole call fail. second comes after it in the list
  // and must still be waiting.
  expect(await service.call(decide, { status: 3, userIdList: [first, second] }, creator)).toMatchObject({ code: 1001, message: expect.stringContaining('未生效') })
  expect(await waiting()).toEqual(before.slice(0, -1))
})

it('an applicant whose phone number is added meanwhile becomes a member only once, and the request is settled', async () => {
  const creator = await signIn('creator')
  // The applicant's request is waiting at this point, so there are two ways into the company at
  // once.
  await service.call(invite, { realName: '方工', bindPhone: sampleAccounts.applicant.mobile }, creator)
  await signIn('applicant')
  const { data: { list } } = await service.call(requests, { stepStatus: 2, realName: sampleAccounts.applicant.name }, creator)
  // Nobody decided the request by hand. takeKeptPlaces settles it at the sign-in and enters the
  // inviter, here the creator, as the one who agreed.
  expect(list).toMatchObject([{ auditUserName: sampleAccounts.creator.name }])
  expect((await service.call(members, { realName: '方' }, creator)).data).toMatchObject({ total: 1, list: [{ realName: '方工' }] })
})

it('sends a notice to the members of a department, at once or at the time that it is scheduled for', async () => {
  const [creator, specialist, bystander] = [await signIn('creator'), await signIn('specialist'), await signIn('bystander')]
  const { data: [{ deptId }] } = await service.call('/lh-comp/uws/ent_rbac/ent/dept/mgr/list', { deptName: '投标部' }, creator)
  // As long as a month's roster for fifty people, as office programs write it.
  const text = { noticeTgtUserIds: [deptId], noticeContent: '<p>…</p>'.repeat(100_000) }
  // Other notices may be in the list as well, so only the two titles of this test are kept.
  const titles = async (token: string) => (await service.call(received, {}, token)).data.list
    .filter(notice => /^(现在|稍后)$/.test(notice.noticeTitle)).map(notice => [notice.noticeTitle, notice.readStatus])

  const { clock } = service.service
  // Each text has 8 × 100,000 = 800,000 characters, within the 1,000,000 that write accepts.
  const send = (type: 1 | 2 | 3, noticeTitle: string, sendTime?: string) => service.call(sendNotice, { ...text, type, noticeTitle, sendTime }, creator)
  // An empty choice and one with an id unknown to the company come to the same, because
  // recipientsOf drops the unknown id.
  for (const noticeTgtUserIds of [[], [1]])
    expect((await service.call(sendNotice, { ...text, type: 3, noticeTitle: '无人', noticeTgtUserIds }, creator)).message).toBe('收件人不能为空')
  expect((await send(2, '稍后', clock.text(-1000))).message).toBe('定时发送时间必须晚于当前时间')
  await send(1, '预览')
  const { data: { list: [preview] } } = await service.call('/lh-comp/uws/ent/notice/list', { noticeStatus: 1 }, creator)
  // The department was chosen for the preview, yet the draft that it leaves behind names no
  // recipients.
  expect([preview.noticeTitle, preview.noticeTgtDeptList]).toEqual(['预览', []])
  await send(2, '稍后', clock.text(60_000))
  await send(3, '现在')
  expect(await titles(specialist)).toEqual([['现在', 0]])
  expect(await titles(bystander)).toEqual([])

  // One second past the planned 60. Nothing is sent by this alone: the list request that follows
  // does it.
  clock.set(clock.now() + 61_000)
  // The notice sent late is the newest, as its planned time lies after that of the one sent at
  // once.
  const { data: { list: [newest] } } = await service.call(received, {}, specialist)
  await service.call('/lh-comp/uws/ent/notice/detail', { entNoticeId: newest.entNoticeId }, specialist)
  // Opening one notice marks that one as read and leaves the other unread.
  expect(await titles(specialist)).toEqual([['稍后', 1], ['现在', 0]])
  // The later tests use the same service, so the clock must not stay ahead for them.
  clock.set(undefined)
})

it('ends an association only when the side that was asked agrees, and frees the company to disband', async () => {
  const [creator, partner] = [await signIn('creator'), await signIn('partner')]
  const mayDisband = async () => (await service.call('/lh-comp/uws/ent_rbac/check/destroy', {}, creator)).code === 0
  // Both sides list the same request, the partner under joinType 2 and the creator under 1, as the
  // equal applyId below shows.
  const asked = async (token: string, joinType: 1 | 2) =>
    (await service.call('/lh-comp/uws/ent_rbac/join/apply/list', { applyType: 2, joinType, status: 1 }, token)).data.list
  const agree = async (token: string, applyId: Id) => (await service.call('/lh-comp/uws/ent_rbac/join/apply/dispose', { applyId, status: 2 }, token)).code

  const [{ applyId, entName }] = await asked(partner, 2)
  expect(entName).toBe('鹿溪建工集团有限公司')
  expect((await asked(creator, 1)).map(request => request.applyId)).toEqual([applyId])
  // The creator's company is the side that asked, so its own consent must not end the association.
  expect(await agree(creator, applyId), 'the own request').toBe(1001)
  expect(await mayDisband()).toBe(false)
  expect(await agree(partner, applyId)).toBe(0)
  expect(await mayDisband()).toBe(true)
})

it('disbands a company with all its records, after a code sent to its creator', async () => {
  const token = await signIn('uncertified')
  const { data: [{ entId }] } = await service.call(companies, {}, token)
  // An uncertified company doesn't become the current one by itself, so it is chosen here before
  // it can be disbanded.
  await service.call('/lh-comp/uws/ent_rbac/ent/default/bind/update', { entId }, token)
  // Gives the company a finance record, so that the search at the end also proves something for
  // that table.
  service.service.transaction(() =>
    service.service.store.finance.put({ id: service.service.nextId(), entId: Number(entId), data: { yearNum: '2025', infMemo: '', attachImgList: [] } }))
  const send = (mobile: string) => service.call('/lh-comp/uws/ent_rbac/do_sms_code_send', { bsiCode: 'sms', mobile }, token)
  const phone = sampleAccounts.uncertified.mobile
  // The code may go to the creator's number alone. A signed-in creator can't have it sent to
  // another phone.
  expect((await send('13933330003')).code).toBe(1001)
  const code = service.typed((await send(phone)).data)
  expect((await service.call('/lh-comp/uws/ent_rbac/ent/destroy', { entId, phone, ...code }, token)).code).toBe(0)
  expect((await service.call(companies, {}, token)).data).toEqual([])
  // Goes through every table of the store, so a new one whose rows carry entId is covered without
  // a change here.
  const left = Object.values(service.service.store).flatMap(table => [...table.all()]).filter(row => 'entId' in row && row.entId === entId)
  expect(left).toEqual([])
})
