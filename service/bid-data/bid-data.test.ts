/*
 * Checks through real requests who may read and change a bidder's records, in the company edition
 * and in the personal edition with its data folders, and then which qualifications count for a
 * bid. The accounts' tokens and the folders of the user `alone` are fetched once and shared. So
 * are the stored data: some tests restore what they changed, while others delete a person or a
 * folder for good. Tests that need the first folder therefore have to stand before the one that
 * deletes it.
 */
import { afterAll, beforeAll, expect, it } from 'vitest'
import type { Id } from '@/contract/envelope'
import type { ServicePath } from '@/contract/services'
import { mainCompany, sampleAccounts, sampleUser, type SampleAccount } from '../samples/people'
import { startTestService, type TestService } from '../testing'
import { heldLevels } from './bidder'
import type { CertificateData } from './records'

let service: TestService
/**
 * Empty until `beforeAll` has signed everybody in, so it can be read inside tests but not while
 * the tables below are built.
 */
const tokens = {} as Record<SampleAccount, string>
let folders: Id[]

beforeAll(async () => {
  service = await startTestService()
  for (const who of ['administrator', 'specialist', 'estimator', 'partner', 'alone'] as const) tokens[who] = await service.signIn(sampleAccounts[who].mobile)
  folders = (await service.call('/lh-bidctr/uws/pe/pe_enterprise_inf_mgr/list_enterprise_alias', {}, tokens.alone)).data.map(({ entId }) => entId)
})
afterAll(() => service.stop())

/** Calls a path that is put together from the table below. */
async function ask(who: SampleAccount, path: string, request: object) {
  // The paths are joined from strings, so the compiler can't match them with their requests and
  // replies. The casts give up that check and leave a loose shape that suits all the families.
  const { code, data } = await service.call(path as ServicePath, request as never, tokens[who])
  return { code, data: data as never as Record<string, unknown> & { list: Record<string, unknown>[], total: number } }
}

/**
 * Markup and quotation marks are in the values on purpose: they have to come back exactly as they
 * were sent.
 */
const certificates = { record: { ctfName: '<b>一号</b>证书', ctfCode: '\'1\'' }, change: { ctfName: '二号证书' } }

/**
 * `base` and `noun` make up the path, and `key` is the field that carries the record in a request.
 * The certificate families differ in `base` and `key` alone.
 */
const families = [
  { base: 'ent/ent_finance_inf_mgr', noun: 'finance', key: 'entFinanceInf', record: { yearNum: '2019', netProfitAmt: -3.5 }, change: { yearNum: '2018' } },
  { base: 'bs_inf/ent_performance_inf_mgr', noun: 'performance', key: 'entPerformanceInf', record: { projName: '跨江大桥', buildBidType: 104 }, change: { projName: '隧道' } },
  { base: 'ent/ent_certificate_qualif_mgr', noun: 'certificate', key: 'entCertificateQualifInf', ...certificates },
  { base: 'ent/ent_certificate_honor_mgr', noun: 'certificate', key: 'entCertificateHonorInf', ...certificates },
  { base: 'ent/ent_certificate_credit_mgr', noun: 'certificate', key: 'entCertificateCreditInf', ...certificates },
  { base: 'ent/ent_certificate_other_mgr', noun: 'certificate', key: 'entCertificateOtherInf', ...certificates },
]

/**
 * Every family is tested in both editions, which makes twelve cases. The personal path follows
 * from the company's: `bs_inf/ent_performance_inf_mgr` becomes `pe/pe_performance_inf_mgr`.
 * `entId` is a function because this table is built before `beforeAll` has fetched the folders.
 */
const editions = families.flatMap(({ base, ...family }) => [
  { ...family, base, owner: 'specialist', stranger: 'partner', entId: () => undefined },
  { ...family, base: base.replace(/^.*\/ent_/, 'pe/pe_'), owner: 'alone', stranger: 'specialist', entId: () => folders[0] },
] as const)

it.each(editions)('keeps the records of $base for their owner alone', async ({ base, noun, key, record, change, owner, stranger, entId }) => {
  const act = (who: SampleAccount, action: string, request: object) => ask(who, `/lh-bidctr/uws/${base}/do_${noun}_${action}`, request)
  const place = { entId: entId() }
  // The samples may already hold records, so later totals are compared with this one and not with
  // fixed numbers.
  const before = (await act(owner, 'query', place)).data.total

  expect(await act(owner, 'add', { ...place, [key]: {} }), 'without a name').toMatchObject({ code: 1001 })
  expect(await act(owner, 'add', { ...place, [key]: record })).toMatchObject({ code: 0 })
  // A page of one record suffices to get the new id, because the newest record comes first. The
  // total still counts all records and not just this page.
  const { list: [{ id }], total } = (await act(owner, 'query', { ...place, pageSize: 1 })).data
  expect(total).toBe(before + 1)

  // The stranger knows the right id and is refused all the same, with the code 1001 that a missing
  // record gets too.
  for (const [action, request] of [['getdtl', { id }], ['mdf', { id, [key]: change }], ['del', { idList: [id] }]] as const)
    expect(await act(stranger, action, request), `${action} by a stranger`).toMatchObject({ code: 1001 })
  // The id is sent as text here, which must work as well as a number. The unchanged record also
  // proves that the stranger's edit and deletion had no effect.
  expect((await act(owner, 'getdtl', { id: String(id) })).data).toMatchObject(record)

  expect(await act(owner, 'mdf', { id, [key]: { ...record, ...change } })).toMatchObject({ code: 0 })
  expect((await act(owner, 'query', { ...place, idList: [id] })).data).toMatchObject({ total: 1, list: [change] })
  // One missing id refuses the whole deletion. The next step relies on that, as it still has to
  // find the record.
  expect(await act(owner, 'del', { idList: [id, 1] }), 'one of them is missing').toMatchObject({ code: 1001 })
  expect(await act(owner, 'del', { idList: [id] })).toMatchObject({ code: 0 })
  expect((await act(owner, 'query', place)).data.total).toBe(before)
})

// Reading depends on membership alone, while a change also depends on the member's roles.
it('lets every member read the company\'s data, but no 预算员 change them', async () => {
  const base = '/lh-bidctr/uws/ent/ent_finance_inf_mgr'
  const { data: { list: [{ id }] } } = await service.call(`${base}/do_finance_query`, {}, tokens.estimator)
  expect(await service.call(`${base}/do_finance_mdf`, { id, entFinanceInf: { yearNum: '2001' } }, tokens.estimator)).toMatchObject({ code: 403 })
  // The code alone wouldn't show whether the refused change was stored nevertheless, so the record
  // is read again.
  expect((await service.call(`${base}/do_finance_getdtl`, { id }, tokens.estimator)).data.yearNum).not.toBe('2001')
  const { store: { members }, transaction } = service.service
  const { userId } = sampleUser(service.service, 'administrator')
  // An administrator's right to change comes from the role in the company. Taking away the bid
  // role shows that it isn't needed for this.
  transaction(() => members.patch(members.find(member => member.userId === userId)!.entUserId, { bidRoleCode: undefined }))
  expect(await service.call(`${base}/do_finance_mdf`, { id, entFinanceInf: { yearNum: '2001' } }, tokens.administrator)).toMatchObject({ code: 0 })
  expect(await service.call('/lh-bidctr/uws/pe/pe_finance_inf_mgr/do_finance_query', { entId: folders[0] }, tokens.estimator), 'a folder of somebody else')
    .toMatchObject({ code: 1001 })
})

it('finds people by their certificates, duties and states, and removes all that refers to a deleted person', async () => {
  const base = '/lh-bidctr/uws/ent/user/mgr'
  // The large page keeps all matches on one page, so the names can be compared as a complete list.
  const names = async (request: object) =>
    (await service.call(`${base}/do_user_query`, { pageSize: 99, ...request }, tokens.specialist)).data.list.map(row => row.projectUserInf.fullName)
  expect(await names({ nodeValPath: '/428/429/', specialtyCode: '4282' })).toEqual(['顾长风'])
  expect(await names({ dutyList: [2, 3] })).toEqual(['江晚舟', '叶知秋'])
  expect(await names({ hasLegal: true })).toEqual(['周以宁'])
  expect(await names({ userStatus: 3 }), 'also without a state').toEqual(['柯一诺', '陆时雨'])

  // The id is split off because a change names it beside the person. Everything else goes back as
  // the query returned it, with a new mobile number.
  const { data: { list: [{ projectUserInf: { puId, ...person } }] } } = await service.call(`${base}/do_user_query`, { fullName: '叶知秋' }, tokens.specialist)
  await service.call(`${base}/do_user_mdf`, { puId, projectUserInf: { ...person, mobile: '13800000999' } }, tokens.specialist)
  // The pictures have to survive this round trip: saving them in the form in which they were shown
  // must not lose or alter them.
  expect((await service.call(`${base}/do_user_getdtl`, { puId }, tokens.specialist)).data.projectUserInf)
    .toMatchObject({ mobile: '13800000999', socialSecImgList: person.socialSecImgList, idcardHeadImg: person.idcardHeadImg })

  const led = { projTechePuId: puId, buildBidType: 102 }
  const achievements = '/lh-bidctr/uws/bs_inf/ent_performance_inf_mgr/do_performance_query'
  // The count before the deletion proves that the filter finds something, without which the zero
  // afterwards would mean nothing.
  expect((await service.call(achievements, led, tokens.specialist)).data.total).toBe(12)
  await service.call(`${base}/do_user_del`, { puIdList: [puId] }, tokens.specialist)
  expect((await service.call(achievements, led, tokens.specialist)).data.total).toBe(0)
  // Looked up in the store itself, so that no filter of a query can hide a certificate left
  // behind.
  expect(service.service.store.personCertificates.filter(({ data }) => data.puId === puId)).toEqual([])
})

it('saves one section of the enterprise information and leaves the others', async () => {
  const base = '/lh-bidctr/uws/pe/pe_enterprise_inf_mgr'
  const entId = folders.at(-1)
  // A folder without saved information still answers, with an empty licence type and nothing else.
  expect((await service.call(`${base}/ent_info_get`, { entId }, tokens.alone)).data).toEqual({ licenceCompanyType: '' })
  await service.call(`${base}/do_info_edit`, { entId, enterpriseName: '青岚水电', companyType: '2', bidStaffTotal: 30 }, tokens.alone)
  // Both sections send a `companyType`, but they are kept apart: this one is read back as
  // `licenceCompanyType`.
  await service.call(`${base}/do_bussiness_info_edit`, { entId, companyType: '1', businessEndType: 1 }, tokens.alone)
  // Saving a section again replaces all of it. `bidStaffTotal` is left out here and so is emptied,
  // while the business section keeps its values.
  await service.call(`${base}/do_info_edit`, { entId, enterpriseName: '青岚水电', companyType: '3' }, tokens.alone)
  const { data } = await service.call(`${base}/ent_info_get`, { entId }, tokens.alone)
  expect(data).toMatchObject({ enterpriseName: '青岚水电', companyType: '3', licenceCompanyType: '1', businessEndType: 1 })
  expect(data.bidStaffTotal, 'was emptied').toBeUndefined()
})

it('gives each data folder a name of its own, allows thirty folders at most, and deletes a folder with its records', async () => {
  const base = '/lh-bidctr/uws/pe/pe_enterprise_inf_mgr'
  const [full, half] = folders
  const name = '福建汀澜建设集团有限公司'
  const free = async (entId?: Id) => (await service.call(`${base}/check_enterprise_alias`, { entId, enterpriseAlias: name }, tokens.alone)).data
  // The first folder bears this name already. It is therefore taken for a new folder and for the
  // second one, but free for the first, which may keep its own name.
  expect([await free(), await free(half), await free(full)]).toEqual([false, false, true])
  expect(await service.call(`${base}/edit_enterprise_alias`, { entId: half, enterpriseAlias: name }, tokens.alone)).toMatchObject({ message: '企业资料名称重复' })
  expect(await service.call(`${base}/edit_enterprise_alias`, { entId: half, enterpriseAlias: '拿来' }, tokens.specialist)).toMatchObject({ code: 1001 })

  // Starts from the folders that exist, so the loop fills up to exactly thirty: with four folders
  // it would add 26.
  for (let index = folders.length; index < 30; index++)
    expect(await service.call(`${base}/add_enterprise_alias`, { enterpriseAlias: `资料${index}` }, tokens.alone)).toMatchObject({ code: 0 })
  expect(await service.call(`${base}/add_enterprise_alias`, { enterpriseAlias: '第三十一' }, tokens.alone)).toMatchObject({ code: 1001 })

  const { store } = service.service
  await service.call(`${base}/delete_enterprise_alias`, { entId: full }, tokens.alone)
  // The first folder held samples. Its rows must be gone from all three tables, while the next
  // check makes sure that the company's persons stay.
  expect([store.persons, store.achievements, store.information].map(table => table.filter(row => row.entId === full).length)).toEqual([0, 0, 0])
  expect(store.persons.find(row => row.entId === mainCompany(service.service).entId)).toBeDefined()
})

it('counts a company\'s qualification only while its certificate is valid', () => {
  // With an empty opening time, certificates are judged by today's date.
  const held = heldLevels(service.service, { entId: mainCompany(service.service).entId, bidOpenTime: '' })
  expect(['1102', '2602', '32202', '5202'].map(level => held.includes(level))).toEqual([true, true, false, false])
})

// The clock stands at 2030-05-10 18:00:00 in every case. An opening on 2030-04-01 has passed, so
// that day decides, and a certificate ending on it counts. An opening at 18:00:01 is one second
// ahead, so today decides, and a certificate that ended on 2030-05-09 doesn't count.
it.each<[what: string, held: boolean, certificate: Partial<CertificateData>, bidOpenTime?: string]>([
  ['counts on the certificate\'s last day', true, { ctfEffectiveDate: '2030-05-10' }],
  ['no longer counts the day after the certificate\'s last day', false, { ctfEffectiveDate: '2030-05-09' }],
  ['counts if the certificate is valid for good', true, { ctfEffectiveType: 1, ctfEffectiveDate: '2020-01-01' }],
  ['counts if the certificate names no end', true, { ctfEffectiveDate: '' }],
  ['doesn\'t count if the certificate was disabled before its end', false, { ctfStatus: 2, ctfEffectiveDate: '2031-01-01' }],
  ['counts for a past opening if the certificate ended on that day', true, { ctfEffectiveDate: '2030-04-01' }, '2030-04-01 09:30:00'],
  ['doesn\'t count for a past opening if the certificate had ended before', false, { ctfEffectiveDate: '2030-03-31' }, '2030-04-01 09:30:00'],
  ['doesn\'t count for a future opening if the certificate has ended already', false, { ctfEffectiveDate: '2030-05-09' }, '2030-05-10 18:00:01'],
])('a company\'s qualification %s', (_, held, certificate, bidOpenTime = '') => {
  const { store, clock, nextId, transaction } = service.service
  // An owner without other certificates, so the result can come from this one alone.
  const entId = nextId()
  // The case's own fields come last and replace the defaults of an enabled certificate with a
  // limited term.
  const data = { ctfStatus: 1, ctfEffectiveType: 0, levels: ['1102'], ...certificate } as CertificateData
  transaction(() => store.qualificationCertificates.put({ id: nextId(), entId, data }))
  clock.set('2030-05-10 18:00:00')
  expect(heldLevels(service.service, { entId, bidOpenTime })).toEqual(held ? ['1102'] : [])
  clock.set(undefined)
})
