/*
 * Checks the notice search, the stars and footprints, and the robot against a running service that
 * is called over HTTP. The set-up replaces the sample sections with four small ones, whose dates
 * count back from the current time, and signs in two users. The tests share this service and run
 * in order: what one user has read in the test of stars and footprints still shapes the robot's
 * unread count at the end. The last test also moves the clock.
 */
import { afterAll, beforeAll, expect, it } from 'vitest'
import type { NoticeType, NoticeSearch, OwnNoticeSearch } from '@/contract/tenders/notices'
import type { RobotRule } from '@/contract/tenders/robot'
import { startTestService, type TestService } from '../testing'
import type { TenderNotice, TenderSection } from './records'

const DAY = 86_400_000

let service: TestService
let reader: string
let other: string
/**
 * Ids are handed out at run time, so the tests look them up by project name.
 */
const secIds: Record<string, number> = {}

/** Adds a tender with its notices, each with the days since its publication. */
function putSection(projName: string, facts: Partial<TenderSection>, notices: [NoticeType, number, Partial<TenderNotice>?][]) {
  const { store, clock, nextId } = service.service
  secIds[projName] = nextId()
  // The facts override the defaults before them, while the notices come last and are built only
  // from the third argument.
  store.sections.put({
    projSecId: secIds[projName], projName, projCode: '', ownerName: '', ownerLinkName: '', ownerLinkPhone: '', agencyName: '', regionCode: '350100',
    projType: '101', guarantees: [], tradeCenterCode: 'F', requirements: [], ...facts,
    notices: notices.map(([noticeType, days, said]) => {
      // Days count backwards, so a negative number gives a notice that is published in the future.
      const noticeTime = clock.text(-days * DAY)
      return { noticeId: nextId(), noticeType, noticeTime, dataMtime: noticeTime, html: '', hasSource: false, fileIds: [], ...said }
    }),
  })
}

beforeAll(async () => {
  service = await startTestService()
  reader = await service.signIn('13800000013')
  other = await service.signIn('13800000014')
  service.service.transaction(() => {
    // The expected lists below are exact, so no sample section may remain. The sample accounts
    // stay, as both users sign in with them.
    service.service.store.sections.removeWhere(() => true)
    // The text has a tag, full-width letters and a full-width sign for the cases that search by
    // tag name and by other widths. The budget of 100 sits right on the lower end of the budget
    // case.
    putSection('北溪 防洪堤', { regionCode: '350200', projType: '104', bidBudget: 100, bidOpenTime: service.service.clock.text(5 * DAY) },
      [['3', 4, { html: '<p>采用<b>生态</b>护坡（ＥＰＣ），长＜300米</p>' }]])
    // The only section with a contact number, an attachment and a requirement. It asks for level
    // 1102, so a robot rule with 1101 finds it and one with 1103 doesn't. Its later change notice,
    // of type 5, has no attachment.
    putSection('溪源小学', { ownerLinkPhone: '13800000000', bidBudget: 500, requirements: [{ qualifTypeName: '', levels: [{ infCode: '1102', name: '' }] }] },
      [['3', 3, { fileIds: [1] }], ['5', 1]])
    // 0.001 days are about 86 seconds, which makes the award the newest notice of all, while the
    // tender notice of the same section is the oldest.
    putSection('溪源中学', { regionCode: '330100', tradeCenterCode: 'H', winnerEntId: 7, bidAwardAmt: 88 }, [['3', 40], ['11', 0.001]])
    // Published only tomorrow: it must stay out of each list until the last test moves the clock.
    putSection('明日公园', {}, [['3', -1]])
  })
})
afterAll(() => service.stop())

/**
 * The total must equal the number of rows, which also shows that the whole result fits on one
 * page.
 */
const found = async (request: NoticeSearch) => {
  const { data } = await service.call('/lh-bidctr/pws/project/proj_sec_inf/do_proj_sec_notice_query_min', request)
  expect(data.total).toBe(data.list.length)
  return data.list.map(row => `${row.projName} ${row.noticeType}`)
}

// Each row holds the title, the request and the expected rows as project name and notice type, in
// order. The search lists notices, not sections, so one project can appear twice: without a
// criterion, five of the six notices are found, and only tomorrow's is absent.
it.each<[string, NoticeSearch, string[]]>([
  ['no criterion, which finds all that are published, newest first', {}, ['溪源中学 11', '溪源小学 5', '溪源小学 3', '北溪 防洪堤 3', '溪源中学 3']],
  ['their kind', { noticeTypeList: [5] }, ['溪源小学 5']],
  ['a province', { noticeTypeList: [3], bidOpenAddrRegionCodeList: ['350000'] }, ['溪源小学 3', '北溪 防洪堤 3']],
  ['a province with one of its cities', { noticeTypeList: [3], bidOpenAddrRegionCodeList: ['350000', '350200'] }, ['北溪 防洪堤 3']],
  ['project classes', { projTypeList: ['104', '105'] }, ['北溪 防洪堤 3']],
  ['a budget, both ends included', { noticeTypeList: [3], bidBudgetStart: '100', bidBudgetEnd: '499' }, ['北溪 防洪堤 3']],
  ['a contact that they must name', { noticeTypeList: [3], existContact: '1' }, ['溪源小学 3']],
  ['an attachment that they must not have', { noticeTypeList: [3], existAttachment: '2' }, ['北溪 防洪堤 3', '溪源中学 3']],
  ['an opening that is still to come', { bidOpenTimeStart: '2000-01-01 00:00:00' }, ['北溪 防洪堤 3']],
  ['a trading centre', { tradeCenterCode: 'H', noticeTypeList: [3] }, ['溪源中学 3']],
  ['a winner', { entId: 7, noticeTypeList: [11] }, ['溪源中学 11']],
  ['a piece of their title', { projName: '溪 防洪' }, ['北溪 防洪堤 3']],
  ['words of their title in another order, which finds none in an exact search', { projName: '防洪堤 北溪' }, []],
  ['words of their title in another order, which finds them in a loose search', { projName: '防洪堤 北溪', searchType: '2' }, ['北溪 防洪堤 3']],
  ['a word of their text, which finds none in a search of titles', { projName: '护坡' }, []],
  ['a word of their text, which finds them in a search of all text', { projName: '护坡', searchScope: '2' }, ['北溪 防洪堤 3']],
  ['words typed in other widths and cases', { projName: '护坡(Epc),长<３００', searchScope: '2' }, ['北溪 防洪堤 3']],
  ['the name of an HTML tag, which finds none', { projName: 'b', searchScope: '2' }, []],
])('searches notices by %s', async (_what, request, expected) => {
  expect(await found(request)).toEqual(expected)
})

it('keeps the notices that each user has starred or read apart, by user and by kind of notice', async () => {
  const star = '/lh-bidctr/uws/proj/extend/star'
  const own = async (request: OwnNoticeSearch, token = reader) =>
    (await service.call('/lh-bidctr/pws/project/proj_sec_inf/do_proj_sec_query_min', request, token)).data.list.map(row => row.projName)

  const [school, middleSchool, park] = [secIds.溪源小学, secIds.溪源中学, secIds.明日公园]
  expect((await service.call(star, { dataStatus: 1, projSecId: [school] }, reader)).data.code).toBe(0)
  // Starring twice is no failure of the call: the envelope still has code 0, and the 1000 inside
  // its data tells that the star was there. An unpublished section is refused in the envelope
  // itself, with 1001.
  expect(await service.call(star, { dataStatus: 1, projSecId: [school] }, reader)).toMatchObject({ code: 0, data: { code: 1000 } })
  // The id may come bare as well as in a list.
  await service.call(star, { dataStatus: 1, projSecId: middleSchool }, reader)
  expect(await service.call(star, { dataStatus: 1, projSecId: park }, reader), 'not published yet').toMatchObject({ code: 1001 })

  const detail = '/lh-bidctr/uws/project/proj_sec_inf/do_proj_sec_detail_for_pc'
  // Asking for the details also leaves the footprint that the ifBrowse searches below rely on.
  expect((await service.call(detail, { projSecId: middleSchool }, reader)).data).toMatchObject({ noticeType: '11', ifStar: true, bidAwardAmt: 88 })
  // The id is accepted as text, too. The other user has now read the primary school, which the
  // last test counts on.
  expect((await service.call(detail, { projSecId: String(school) }, other)).data).toMatchObject({ noticeType: '3', ifStar: false })

  // The primary school counts as kind 1 although its newest notice is a change: only an award
  // turns a section into kind 5.
  expect(await own({ ifStar: true, bidFlowStepStatusList: [1] })).toEqual(['溪源小学'])
  expect(await own({ ifStar: true, bidFlowStepStatusList: [5] })).toEqual(['溪源中学'])
  expect(await own({ ifBrowse: true })).toEqual(['溪源中学'])
  // Without a token there is no user whose stars could be listed.
  expect(await own({ ifStar: true }, '')).toEqual([])

  // Status 0 with a kind and no id clears all the user's stars of that kind, here the awards. The
  // star on the primary school, of kind 1, must survive, and so must the other user's footprint.
  await service.call(star, { dataStatus: 0, bidFlowStepStatus: 5 }, reader)
  await service.call('/lh-bidctr/uws/proj/extend/browse', { dataStatus: 0, bidFlowStepStatus: 5 }, reader)
  expect(await own({ ifStar: true })).toEqual(['溪源小学'])
  expect(await own({ ifBrowse: true })).toEqual([])
  expect(await own({ ifBrowse: true }, other)).toEqual(['溪源小学'])
})

// Rows are sections here, not notices: the middle school appears once, by its award. Of the two
// qualifications 1102 and 1202, the primary school asks only for the first, so it is found when
// any will do and not when all must fit.
it.each<[string, Partial<RobotRule>, string[]]>([
  ['an empty rule, which collects all', {}, ['溪源中学', '溪源小学', '北溪 防洪堤']],
  ['any keyword, in titles', { projKeywordsList: ['小学', '防洪', '护坡'] }, ['溪源小学', '北溪 防洪堤']],
  ['a keyword in the text', { projKeywordsList: ['护坡'], searchScope: 1 }, ['北溪 防洪堤']],
  ['a keyword in other widths and cases', { projKeywordsList: ['小区', '护坡(epc'], searchScope: 1 }, ['北溪 防洪堤']],
  ['words in any order', { projKeywordsList: ['防洪堤 北溪'], ifLike: 1 }, ['北溪 防洪堤']],
  ['awards only', { bidFlowStepStatus: [5] }, ['溪源中学']],
  ['cities', { projCityList: ['350100', '330100'] }, ['溪源中学', '溪源小学']],
  ['trading centres', { projCenterList: ['H'] }, ['溪源中学']],
  ['project classes', { projTypeList: ['104'] }, ['北溪 防洪堤']],
  ['any qualification', { companyQualifTypeList: [{ nodeShowName: '', nodeVal: '1102' }, { nodeShowName: '', nodeVal: '1202' }] }, ['溪源小学']],
  ['a higher qualification than the tender asks for', { companyQualifTypeList: [{ nodeShowName: '', nodeVal: '1101' }] }, ['溪源小学']],
  ['a lower qualification than the tender asks for, which collects none', { companyQualifTypeList: [{ nodeShowName: '', nodeVal: '1103' }] }, []],
  ['several qualifications that must all be asked for, which collects none that asks for only one', { companyQualifTypeList: [{ nodeShowName: '', nodeVal: '1102' }, { nodeShowName: '', nodeVal: '1202' }], qualifTypeFlag: 2 }, []],
])('the robot collects notices by its rule: %s', async (_what, rule, expected) => {
  const edit = '/lh-bidctr/uws/ent_bsi/ent_proj_subscribe_cfg/do_cfg_edit'
  // ifStop must be sent as 2, because a rule without it is saved as paused. Each save replaces the
  // whole rule, so nothing carries over from the case before.
  await service.call(edit, { subscribeCfg: { ifStop: 2, searchScope: 2, ifLike: 2, ...rule }, subscribeRule: {} }, reader)
  const { data } = await service.call('/lh-bidctr/pws/project/proj_sec_inf/do_proj_sec_query_min', { ifMatchRule: true }, reader)
  expect(data.list.map(row => row.projName)).toEqual(expected)
})

it('the robot collects nothing before a rule is saved, nor what is published while it is paused', async () => {
  const [get, edit] = ['/lh-bidctr/uws/ent_bsi/ent_proj_subscribe_cfg/do_cfg_get', '/lh-bidctr/uws/ent_bsi/ent_proj_subscribe_cfg/do_cfg_edit'] as const
  // Reads the token when it is called, so the later sign-in takes effect here as well.
  const counts = async () => (await service.call('/lh-bidctr/uws/proj/project_inf/do_subscribe_robot_proj_num', {}, other)).data
  const nothing = { todayNum: 0, yesterdayNum: 0, unreadNum: 0 }

  const { data: fresh } = await service.call(get, {}, other)
  expect(fresh).toMatchObject({ ifConfig: false, ifStop: 1, bindPhone: '13800000014', keywordNum: 10 })
  // Without subscribeRule the robot stays unconfigured, although a rule is stored. The extra
  // fields in the answer that is sent back, such as keywordNum, do no harm, since readRule() picks
  // out the ones it knows.
  await service.call(edit, { subscribeCfg: { ...fresh, ifStop: 2, pushTimeList: ['9:00'] } }, other)
  expect(await counts(), 'push settings alone are no rule').toEqual(nothing)

  await service.call(edit, { subscribeCfg: { ...fresh, ifStop: 2 }, subscribeRule: {} }, other)
  // Read already by this user: the primary school.
  expect((await counts()).unreadNum).toBe(2)

  // Going from 2 to 1 sets pausedAt to the present, before the park is published.
  await service.call(edit, { subscribeCfg: { ...fresh, ifStop: 1 }, subscribeRule: {} }, other)
  // Two days on, the park has been out for a day. The dyke's notice, four days old at first, is
  // now six days old and falls on the last day that unreadNum still covers.
  service.service.clock.set(service.service.clock.now() + 2 * DAY)
  other = await service.signIn('13800000014')
  expect(await found({ projName: '明日公园' })).toEqual(['明日公园 3'])
  expect((await counts()).unreadNum, 'the park came during the pause').toBe(2)
  // Once the robot runs again, its end time is the present, so it also collects what came during
  // the pause: the park makes three.
  await service.call(edit, { subscribeCfg: { ...fresh, ifStop: 2 }, subscribeRule: {} }, other)
  expect((await counts()).unreadNum).toBe(3)
  service.service.clock.set(undefined)
})
