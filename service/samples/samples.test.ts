/*
 * Checks the sample data through a running test service, partly by requests as a signed-in user
 * and partly by reading its store and files directly. One service and one token serve all the
 * tests, so what a test changes stays for those after it. The list checks come first and just
 * read; the walk through the eight steps then alters a project. Several tests first make sure that
 * they found enough data, since a check over nothing would pass.
 */
import { afterAll, beforeAll, expect, it } from 'vitest'
import type { RequestOf, ServicePath } from '@/contract/services'
import { readWord } from '../documents/word/read'
import { startTestService, type TestService } from '../testing'
import { mainCompany, sampleAccounts } from './people'

let service: TestService
let token: string
beforeAll(async () => {
  service = await startTestService({ settings: { joiningTime: 0 } })
  // Signs in as the first account in sampleAccounts, so the order of that object matters. The same
  // user opens both the company and the personal lists.
  token = await service.signIn(Object.values(sampleAccounts)[0].mobile)
})
afterAll(() => service.stop())

const tabs = (...listTypes: number[]) => listTypes.map(listType => ({ listType }))
/**
 * Makes one request for each type, all with the same extra fields.
 */
const kinds = (typeIds: number[], more = {}) => typeIds.map(typeId => ({ typeId, ...more }))
const roots = [1000, 2000, 3000, 4000, 5000, 6000]
const flow = '/lh-bidctr/uws/proj_bid_flow'
const personal = '/lh-bidctr/uws/pe'
const notices = '/lh-bidctr/pws/project/proj_sec_inf'

/** The lists behind the menu entries: path, what names a row, the tabs, and how many of these have a second page at least. */
const lists: [ServicePath, name: string, requests?: object[], full?: number][] = [
  [`${flow}/inst_start/bid/list`, 'projName', tabs(1, 2, 3)],
  [`${flow}/inst_start/analysis/audit/list`, 'projName', tabs(1, 2, 3)],
  [`${flow}/inst_mgr/cost/calc/do_query`, 'projName', tabs(1, 2, 3, 4)],
  [`${flow}/inst_mgr/decision/list`, 'projName', tabs(1, 2)],
  [`${flow}/inst_mgr/doc_build/list`, 'projName', tabs(1, 2, 3, 4)],
  [`${flow}/inst_mgr/doc_audit/list`, 'projName', tabs(1, 2, 3)],
  [`${flow}/inst_mgr/doc_submit/list`, 'projName', tabs(1, 2, 3)],
  [`${flow}/inst_mgr/open_bid/list`, 'projName', tabs(1, 2, 3, 4)],
  [`${flow}/inst_mgr/task/list`, 'projName stepName', tabs(1, 2), 2],
  [`${flow}/statistic/decrypt_project`, 'projName', tabs(1, 2)],
  [`${flow}/inst_mgr/recycle/list`, 'projName', tabs(0, 1, 2), 2],
  ['/lh-bidctr/uws/proj/bidflow/project_inf/all', 'projName', tabs(1, 2, 3), 3],
  ['/lh-bidctr/uws/proj/bidflow/project_inf/do_proj_query', 'projName'],
  [`${flow}/log/list`, 'optDesc optName dataCtime', [{ logType: 'BIDFLOW' }, { logType: 'ENTINFO' }], 2],

  [`${personal}/proj_bid_flow/inst_start/bid/list`, 'projName'],
  [`${personal}/inst/task/list`, 'projName', tabs(1, 2)],
  [`${personal}/inst/proj/all`, 'projName'],
  [`${personal}/decrypt_project`, 'projName', tabs(1, 2)],
  [`${personal}/inst/recycled/list`, 'projName', tabs(1, 2)],
  [`${personal}/inst/archived/list`, 'projName'],

  [`${notices}/do_proj_sec_notice_query_min`, 'projName noticeTypeName', [3, 5, 11, 9].map(type => ({ noticeTypeList: [type] }))],
  [`${notices}/do_proj_sec_query_min`, 'projName', [{ ifStar: true, bidFlowStepStatusList: [1] }, { ifStar: true, bidFlowStepStatusList: [5] }], 2],
  [`${notices}/do_proj_sec_query_min`, 'projName', [{ ifBrowse: true, bidFlowStepStatusList: [1] }, { ifBrowse: true, bidFlowStepStatusList: [5] }], 2],
  [`${notices}/do_proj_sec_query_min`, 'projName', [{ ifMatchRule: true }]],
  ['/lh-bidctr/pws/mohurd/search/company', 'companyName'],
  ['/lh-bidctr/pws/trade_center/list/recommend', 'centerName'],
  ['/lh-comp/uws/ent/mohurd/search/person', 'name'],
  ['/lh-comp/uws/ent/mohurd/search/qualification/level', 'company'],

  ['/lh-bidctr/uws/ent/user/mgr/do_user_query', 'projectUserInf'],
  ['/lh-bidctr/uws/ent/ent_certificate_qualif_mgr/do_certificate_query', 'ctfName'],
  ['/lh-bidctr/uws/ent/ent_certificate_honor_mgr/do_certificate_query', 'ctfName'],
  ['/lh-bidctr/uws/ent/ent_certificate_credit_mgr/do_certificate_query', 'ctfName'],
  ['/lh-bidctr/uws/ent/ent_certificate_other_mgr/do_certificate_query', 'ctfName'],
  ['/lh-bidctr/uws/bs_inf/ent_performance_inf_mgr/do_performance_query', 'projName'],
  ['/lh-bidctr/uws/ent/ent_finance_inf_mgr/do_finance_query', 'yearNum'],
  ['/lh-bidctr/uws/ent/bid_doc_tplt_mgr/tplt_query', 'tpltName', [{ ownerType: 1 }, { ownerType: 2 }]],

  ['/lh-comp/uws/ent_rbac/ent/user/mgr/list', 'realName'],
  ['/lh-comp/uws/ent_rbac/ent/user/mgr/invite/list', 'nickName', [{ stepStatus: 1 }, { stepStatus: 2 }], 2],
  ['/lh-comp/uws/ent_inf/ent_sys_operation_log/do_log_query', 'optName'],

  ['/lh-comp/pws/news/search/do_get_news_info_by_es', 'infoTitle', kinds([6, 7, 8, 9]), 4],
  ['/lh-comp/uws/persctr/myfoot/do_get_head_line_page', 'infoTitle', [...kinds([6, 7, 8, 9], { flag: 1 }), ...kinds([6, 7, 8, 9], { flag: 2 })], 8],
  ['/lh-comp/uws/mdrs/prod/list', 'prodName', kinds(roots, { pageSize: 20 }), 6],
  ['/lh-comp/uws/mdrs/prod/list/star', 'prodName', kinds(roots), 6],
  ['/lh-comp/uws/mdrs/prod/list/browse', 'prodName', kinds(roots), 6],
  ['/lh-comp/uws/mdrs/prod/order/list', 'prodName', kinds(roots, { pageSize: 20 }), 6],
  ['/lh-comp/pws/mdrs/paid/file/list', 'resName', [{ addrCode: [''] }]],
  ['/lh-comp/uws/mdrs/paid/download/history', 'resName', [{ addrCode: [''] }]],
]

// A list without requests is asked once with no filter, and must then have a second page. The last
// number counts requests with more than one page, not pages.
it.each(lists)('the samples fill more than one page of the list %s, where no two neighbouring rows have the same name', async (path, name, requests = [{}], full = 1) => {
  const totals: number[] = []
  for (const request of requests) {
    // The page size a user would see, used just for the reckoning below: 20 where the request says
    // so, otherwise 10.
    const size = 'pageSize' in request ? Number(request.pageSize) : 10
    // The large page size comes after the spread and so overrides the request's own, which brings
    // up to 1,000 rows in one answer for comparing neighbours.
    const { data } = await service.call(path, { pageNum: 1, ...request, pageSize: 1_000 } as RequestOf<typeof path>, token)
    const { list, total } = data as unknown as { list: Record<string, unknown>[], total: number }
    // Fields are turned into JSON so that objects compare by content. Where several fields name a
    // row, it counts as a repeat only if all of them agree: one project may follow itself in the
    // task list under another step.
    const named = list.map(row => name.split(' ').map(field => JSON.stringify(row[field])).join())
    // Each row is compared with the next; the last one meets undefined, which equals no string.
    // Repeats further apart are allowed.
    expect(named.filter((each, index) => each === named[index + 1]), JSON.stringify(request)).toEqual([])
    expect(total, JSON.stringify(request)).toBeGreaterThan(0)
    // Keeps how many rows go beyond the first page: 23 rows at 10 a page give 13, while exactly 10
    // give 0 and don't count as a second page.
    totals.push(total - size)
  }
  // With totals of 13, 0 and -4, one request has a second page, enough where full is 1. The totals
  // are printed if the check fails.
  expect(totals.filter(more => more > 0).length, `${totals}`).toBeGreaterThanOrEqual(full)
})

it('lets one person take a collected project through all eight steps', async () => {
  // Sends a request as the signed-in user and expects code 0, so the walk ends at the first step
  // that is refused, with its path and message.
  const ask = async <Path extends ServicePath>(path: Path, request: RequestOf<Path>) => {
    const { code, message, data } = await service.call(path, request, token)
    expect(code, `${path}: ${message}`).toBe(0)
    return data
  }
  // Takes the first project of tab 1, so at least one must still be waiting there.
  const { list: [{ instId }] } = await ask(`${flow}/inst_start/bid/list`, { listType: 1 })
  // The search word is part of the name 重点项目专班, the team where one person does all eight steps.
  // With any other sample team, this single token could not be the executor of each step.
  const { list: [{ groupId }] } = await ask('/lh-bidctr/uws/ent/user_group/list', { searchWord: '专班' })
  // Ties the project to the team before any step is done. The calls below follow the order of the
  // flow, each acting on the step that the one before has opened, so they can't be swapped or run
  // together.
  await ask(`${flow}/inst_start/draft/create`, { instId, userGroupId: groupId })
  await ask(`${flow}/inst_mgr/analysis/add`, { instId, analysisDesc: '可投', analysisFileList: [] })
  await ask(`${flow}/inst_mgr/cost/calc/save`, { instId, bidEntryFee: 500, attachFileList: [] })
  // The audits of cost and documents both pass auditType 1, after which the flow goes on to the
  // next step.
  await ask(`${flow}/inst_mgr/cost/audit/do_audit`, { instId, auditType: 1, auditDesc: '' })
  await ask(`${flow}/inst_mgr/decision/decision_audit`, { instId })
  await ask(`${flow}/inst_mgr/doc_build/doc_build_finish`, { instId })
  await ask(`${flow}/inst_mgr/doc_audit/do_doc_audit`, { instId, auditType: 1, auditDesc: '' })
  // Signing comes before submitting, and both belong to the same step.
  await ask(`${flow}/inst_mgr/doc_submit/signature`, { instId })
  await ask(`${flow}/inst_mgr/doc_submit/submit_bid_doc`, { instId, submitTime: '', resultDesc: '' })
  await ask(`${flow}/inst_mgr/open_bid/open_bid_save`, { instId, stepBidWinEnum: 1 })
  // The result entered as 1 must come back as 已中标, with this project first in tab 3.
  expect((await ask(`${flow}/inst_mgr/open_bid/list`, { listType: 3 })).list[0]).toMatchObject({ instId, stepBidWinStatusName: '已中标' })
})

it('names no author and no time in the templates, since tender platforms suspect bids that share these', async () => {
  const { store, files } = service.service
  // A set, so that a file used by several templates is read once.
  const templates = new Set(store.documentTemplates.all().flatMap(template => template.files))
  // A Word file is a zip package, and docProps/core.xml is the part that holds its title, author
  // and dates.
  const facts = await Promise.all(Array.from(templates, async fileId => (await readWord(await files.read(fileId), '')).get('docProps/core.xml')))
  // Shows that the properties were really read; if the part were absent, the text would be empty
  // and the next check would pass for nothing.
  expect(facts.join()).toContain('<dc:title>')
  expect(facts.join()).not.toMatch(/creator|lastModifiedBy|created|modified/)
})

it('enters no person in the records of two companies', () => {
  const { store } = service.service
  const everybody = store.persons.all().map(({ data }) => data.fullName)
  // More than four owners must have people, or the comparison of names would say little.
  expect(new Set(store.persons.all().map(({ entId }) => entId)).size).toBeGreaterThan(4)
  // indexOf gives the first place of a name, so a later row with the same name is listed as a
  // repeat. This also rules out repeats within one company.
  expect(everybody.filter((name, index) => everybody.indexOf(name) !== index)).toEqual([])
})

it('shows its holder\'s name on the picture of each certificate', async () => {
  const { store, files } = service.service
  const company = (entId: number) => store.information.get(entId)!.data.enterpriseName!
  // Each entry holds the image list, then the words its picture must show. Certificates of people
  // carry the person's name, the other kinds the company's, and the safety licence has a fixed
  // title because its record is the company's information.
  const drawn = [
    ...store.personCertificates.all().map(({ data }) => [data.ctfImgList, store.persons.get(data.puId)!.data.fullName, data.ctfName] as const),
    ...[store.qualificationCertificates, store.honourCertificates, store.creditCertificates, store.otherCertificates].flatMap(table =>
      table.all().map(({ entId, data }) => [data.ctfImgList, company(entId), data.ctfName] as const)),
    ...store.information.all().map(({ entId, data }) => [data.safetyLicenseImgList!, company(entId), '安全生产许可证'] as const),
  ]
  expect(drawn.length).toBeGreaterThan(100)
  // Reads the first image of each list, so a record with an empty list would fail here.
  for (const [[fileId], ...words] of drawn) {
    const picture = String(await files.read(fileId))
    // The picture is searched as markup: a word must fill the whole text between two tags, so
    // finding it inside a longer line is not enough.
    expect(words.filter(word => !picture.includes(`>${word}<`))).toEqual([])
  }
})

it('puts no paper of the main company into the data folders of personal users', () => {
  const { store, files } = service.service
  // Gathers the content hashes of an owner's papers from each field ending in ImgList. The image
  // groups of achievements are lifted to the top level first, so that they are seen as well.
  // Hashes are compared instead of file ids, because a copy of a paper has its own id but the same
  // content.
  const papersOf = (entId: number) => [store.information, store.persons, store.qualificationCertificates, store.achievements, store.finance]
    .flatMap((table): { data: object }[] => table.filter(row => row.entId === entId))
    .flatMap(({ data }) => Object.entries({ ...data, ...'images' in data && data.images as object }))
    .flatMap(([field, fileIds]) => field.endsWith('ImgList') ? fileIds as number[] : [])
    .map(fileId => files.get(fileId)!.sha256)
  const those = new Set(papersOf(mainCompany(service.service).entId))
  // With few or no papers on the company's side, the comparison below could hardly fail.
  expect(those.size).toBeGreaterThan(20)
  for (const { entId } of store.dataFolders.all()) expect(papersOf(entId).filter(paper => those.has(paper))).toEqual([])
})

it('finds the film of a streamed lesson at the address that its playlist names', async () => {
  const { store, files } = service.service
  const { url } = files.show(store.files.find(file => file.fileName.endsWith('.m3u8'))!.fileId)
  const playlist = await (await fetch(url)).text()
  // Reads the length of the first byte range, which must start at offset 0, and the film's address
  // from the line after it.
  const [, length, film] = /BYTERANGE:(\d+)@0\n(.+)/.exec(playlist)!
  // A relative address is resolved against the playlist's own, as a player does. Both ends of a
  // range are included, so 1,000 bytes are asked for as 0-999.
  const response = await fetch(new URL(film, url), { headers: { Range: `bytes=0-${Number(length) - 1}` } })
  // Status 206 shows that the range was honoured; a server that ignored it would answer 200 with
  // the whole film.
  expect([response.status, (await response.arrayBuffer()).byteLength]).toEqual([206, Number(length)])
})
