/*
 * Checks what offerOf hands to templates for one sample company: the facts, the lists of records
 * and the scans behind them. Each test reads or changes records in the service's store, builds a
 * new offer from the fill data and compares it with what a bid should show. All tests share one
 * running service, and most of their changes are never undone, so their order matters. The last
 * test deletes the company's data and has to stay last.
 */
import { afterAll, beforeAll, expect, it } from 'vitest'
import { removeData } from '../../bid-data/folders'
import { mainCompany } from '../../samples/people'
import { startTestService, type TestService } from '../../testing'
import { showFillData } from './fill-data'
import { offerOf } from './offer'

let service: TestService
beforeAll(async () => { service = await startTestService() })
afterAll(() => service.stop())

/**
 * These are functions because the service exists only once beforeAll has run.
 */
const company = () => mainCompany(service.service).entId
/**
 * Takes the company's first project whose bid document already has fill data.
 */
const project = () => service.service.store.projects.find(each => each.entId === company() && !!service.service.store.bidDocuments.get(each.instId)?.fill)!
/**
 * A change replaces whole fields of the fill data, and is laid over them after showFillData has
 * run. Nothing of it is stored.
 */
const offer = (change = {}) => offerOf(service.service, project(), { ...showFillData(service.service, project()), ...change })

it('names the same legal representative as the data page, and if that shows none, the one chosen for the licence', async () => {
  const { store, transaction } = service.service
  const token = await service.signIn('13800000001')
  // Gives undefined where the data page lists no legal representative.
  const shown = async () => (await service.call('/lh-bidctr/uws/ent/user/mgr/do_user_query', { hasLegal: true }, token)).data.list[0]?.projectUserInf.fullName
  const people = store.persons.filter(({ entId }) => entId === company())
  // The rest of the person's data is spread in, so that only the mark changes: 1 makes someone
  // legal representative, 2 takes that away.
  const mark = (index: number, hasLegal: number) => transaction(() => store.persons.patch(people[index].id, { data: { ...people[index].data, hasLegal } }))
  const named = () => {
    const { facts: { legalPerson }, lists: { legalPersonIdCard: [card] } } = offer()
    // The first file of the card is the side with the portrait, which offerOf puts before the
    // emblem.
    return [legalPerson, card.files[0]]
  }
  const [former, second, newest] = [0, 3, 5].map(index => [people[index].data.fullName, people[index].data.idcardHeadImg])
  expect([await shown(), named()]).toEqual([former[0], former])
  mark(3, 1)
  mark(5, 1)
  // Persons 0, 3 and 5 are all marked now, and the last of them counts.
  expect([await shown(), named()]).toEqual([newest[0], newest])
  mark(0, 2)
  mark(5, 2)
  expect([await shown(), named()]).toEqual([second[0], second])
  mark(3, 2)
  // Nobody is marked any more: the page shows no one, while the offer falls back on person 0,
  // although that person is marked 2.
  expect([await shown(), named()]).toEqual([undefined, former])
})

it('writes an amount of money in the same way everywhere in a bid, with all its decimals', () => {
  const { store, transaction } = service.service
  const achievement = store.achievements.find(({ entId }) => entId === company())!
  // Writes one sum to all four places where an offer shows it, and collects the distinct
  // spellings. A set of one means that they agree.
  const sums = (sum: number) => {
    transaction(() => store.achievements.patch(achievement.id, { data: { ...achievement.data, projContractAmtWan: sum } }))
    const { facts, lists } = offer({ guaranteeAmount: sum, entPerformanceList: [{ perfId: achievement.id, attachmentList: [] }] })
    const written = [facts.guaranteeAmount, lists.bidBond[0].text, lists.achievements[0].facts.projContractAmtWan, lists.achievements[0].text]
    // Takes only the figure at the end, with or without its unit: both "470,000" and "担保金额
    // 470,000元" give "470,000".
    return new Set(written.map(text => /[\d.,]+(?=万?元?$)/.exec(text)![0]))
  }
  // A single decimal is filled up to two, so 800000.5 ends in ".50", but four decimals stay four.
  for (const [sum, written] of [[470_000, '470,000'], [800_000.5, '800,000.50'], [1_234.5678, '1,234.5678']] as const) expect(sums(sum)).toEqual(new Set([written]))
})

it('lists financial years from the earliest on, in whatever order they were chosen', () => {
  const years = service.service.store.finance.filter(({ entId }) => entId === company()).slice(0, 3)
  const [first, second, third] = years.map(({ id }) => id)
  // The chosen order is neither ascending nor descending, so neither keeping nor reversing it
  // would pass. The expected years rely on the samples being stored from the earliest on.
  expect(offer({ financeList: [second, third, first] }).lists.finance.map(({ facts }) => facts.yearNum)).toEqual(years.map(({ data }) => data.yearNum))
})

it('names a company in its bid even if it has entered nothing about itself', () => {
  const { store, transaction } = service.service
  const { enterpriseName } = store.companies.get(company())!
  transaction(() => store.information.remove(company()))
  expect(offer().facts).toMatchObject({ enterpriseName })
})

it('leaves out characters that no document can hold, and gives the address on the licence if the company has entered no other', () => {
  const { store, transaction } = service.service
  // The test before removed this record, so the company now has these fields only.
  transaction(() => store.information.put({ id: company(), entId: company(), data: { enterpriseName: '鹿禾\x07建设\x0b', enterpriseAddress: '', companyAddress: '江滨路 1 号' } }))
  expect(offer().facts).toMatchObject({ enterpriseName: '鹿禾建设', enterpriseAddress: '江滨路 1 号' })
})

it('names everybody on a project\'s staff by their duty, but only one as head of the project', () => {
  const people = service.service.store.persons.filter(({ entId }) => entId === company())
  const staff = ['5', '6', '7', '1', '16', '4'].map(duty => people.find(({ data }) => data.duty === duty)!)
  const entries = staff.map(({ id }) => ({ puId: id, certId: [], socialInsurance: false, contracts: false, personPerformanceList: [] }))
  const { personnel } = offer({ projHeadUser: entries.slice(3, 4), technologyHeadUser: [], projUser: entries }).lists
  // Six people give seven entries: the one with duty "1" comes first as head, by post, and again
  // among the staff, there as plain 项目人员.
  expect(personnel.map(({ facts }) => facts.role)).toEqual(['项目负责人', '施工员', '质量员', '安全员', '项目人员', '总监理工程师', '项目人员'])
  expect(personnel[1].text).toContain('施工员：')
})

it('encloses all scans of a certificate and of a former project, in the order of their fields', () => {
  const { store, transaction } = service.service
  const certificate = store.qualificationCertificates.find(({ entId }) => entId === company())!
  const achievement = store.achievements.find(({ entId }) => entId === company())!
  // The keys stand in another order than the form's, and the numbers tell the order expected. File
  // 5 must stay out, as only the first three keys are chosen as attachments.
  const images = { projAcceptAchieveImgList: [4], projContractEntrustImgList: [3], projWinBidAnnImgList: [1, 2], workPlanImgList: [5] }
  transaction(() => {
    store.qualificationCertificates.patch(certificate.id, { data: { ...certificate.data, ctfProveImgList: [4], ctfImgList: [1], ctfCopyImgList: [2, 3] } })
    // Without a sum and dates, the facts must turn into blanks to be filled in by hand.
    store.achievements.patch(achievement.id, { data: { ...achievement.data, projContractAmtWan: undefined, projStartDate: '', projEndDate: '', images } })
  })
  const { certificates, achievements } = offer({
    qualifCertList: [certificate.id], honorCertList: [], creditCertList: [], otherCertList: [],
    entPerformanceList: [{ perfId: achievement.id, attachmentList: Object.keys(images).slice(0, 3) }],
  }).lists
  expect([certificates[0].files, achievements[0].files]).toEqual([[1, 2, 3, 4], [1, 2, 3, 4]])
  expect(achievements[0].facts).toMatchObject({ projContractAmtWan: '________', period: '________' })
})

it('lists a former project among a person\'s works only while that person is entered as its manager or technical lead', () => {
  const { store, transaction } = service.service
  const [{ id: person }, { id: successor }] = store.persons.filter(({ entId }) => entId === company())
  const { id: work, data } = store.achievements.find(({ entId }) => entId === company())!
  const { instId, fill } = store.bidDocuments.get(project().instId)!
  const chosen = [{ puId: person, certId: [], socialInsurance: false, contracts: false, personPerformanceList: [work] }]
  // The choice is stored this time, not passed to offer, so that it goes through showFillData.
  // offerOf itself doesn't compare a work's manager with the person.
  transaction(() => store.bidDocuments.patch(instId, { fill: { ...fill!, projHeadUser: chosen } }))
  // The person is manager, then technical lead, then neither.
  const told = [[person, successor], [successor, person], [successor, successor]].map(([projManagerPuId, projTechePuId]) => {
    transaction(() => store.achievements.patch(work, { data: { ...data, projManagerPuId, projTechePuId } }))
    return offer().lists.personnel[0].facts.achievements
  })
  expect(told).toEqual([data.projName, data.projName, ''])
  // The next test expects the original choices to be there.
  transaction(() => store.bidDocuments.patch(instId, { fill }))
})

it('no longer offers chosen records that the bidder has deleted since', () => {
  const chosen = () => {
    const { principalPuId, projHeadUser, entPerformanceList, qualifCertList, honorCertList, creditCertList, otherCertList, financeList } = showFillData(service.service, project())
    // Nine answers, one for each kind of choice: does anything of it remain? The principal is a
    // single id, so it is wrapped in a list to have a length too.
    return [principalPuId ? [principalPuId] : [], projHeadUser, projHeadUser.flatMap(({ certId }) => certId), entPerformanceList, qualifCertList, honorCertList, creditCertList, otherCertList, financeList]
      .map(({ length }) => length > 0)
  }
  const { store, transaction } = service.service
  expect(chosen()).toEqual(Array(9).fill(true))
  transaction(() => store.personCertificates.removeWhere(({ entId }) => entId === company()))
  // Only the third answer changes: the head of the project stays chosen, but without certificates.
  expect(chosen()).toEqual([true, true, false, true, true, true, true, true, true])
  transaction(() => removeData(service.service, company()))
  expect(chosen()).toEqual(Array(9).fill(false))
})
