/*
 * Answers searches for the people, qualifications, credit scores and business partners of
 * companies in the building market. These records are held apart from the companies and refer to
 * them by `entId`. Calls about one company mostly send its name, which `companyNamed` resolves to
 * that id; only the list of its qualifications takes the id itself. Paged rows are sorted by name
 * first, so that the order holds from one page to the next.
 */
import type { MarketServices, StaffCategory } from '@/contract/platform/market'
import type { Stored } from '../../engine/database'
import type { Handlers, Incoming } from '../../engine/gateway'
import { contains, equals, page } from '../../engine/lists'
import { text } from '../../engine/read'
import type { Service } from '../../service'
import type { MarketEnterprise } from '../../tenders/records'
import { awards, type Award } from '../../tenders/sections'
import { regionFilter } from '../reference/regions'
import type { MarketPerson } from './records'

/**
 * Orders Chinese names by the rules of the locale instead of by code units. `compare` is bound to
 * its collator, so it works when passed on its own.
 */
const byName = new Intl.Collator('zh').compare

export const market: Handlers<keyof MarketServices> = {
  '/lh-comp/uws/ent/mohurd/search/person': ({ request, store }) => {
    const inRegion = regionFilter(request.cityCodeList)
    // Pairs each registrar with their company, because the region to filter by and the company
    // name to show are stored there. A person without a stored company is dropped, and managers
    // are not part of this search.
    const rows = store.marketPersons.all().flatMap((person) => {
      const company = store.marketEnterprises.get(person.entId)
      return company && person.kind === 'registrar' && contains(person.name, request.name) && inRegion(company.regionCode) ? { person, company } : []
    })
    return page(rows.sort((a, b) => byName(a.person.name, b.person.name)), request, ({ person, company }) => ({
      name: person.name,
      company: company.companyName,
      certificateName: person.category,
      certificateMajor: person.major,
      certificateNo: person.certificateNo,
      validityPeriod: person.validityPeriod,
    }))
  },

  '/lh-comp/uws/ent/mohurd/search/qualification/level': ({ request, store }) => {
    const inRegion = regionFilter(request.cityCodeList)
    // Collected once, so that the filter below needn't go through the qualifications again for
    // each company. Companies without a qualification don't appear at all.
    const qualified = new Set(store.marketQualifications.all().map(row => row.entId))
    const companies = store.marketEnterprises.filter(company => qualified.has(company.entId)
      && contains(company.companyName, request.company) && inRegion(company.regionCode))
    return page(companies.sort((a, b) => byName(a.companyName, b.companyName)), request, ({ entId, companyName }) => {
      // The count is that of the rows: three qualifications give 3, even if two of them share a
      // name.
      const names = store.marketQualifications.filter(row => row.entId === entId).map(row => row.qualificationName)
      return { company: companyName, qualificationName: names, qualificationLevelCount: names.length }
    })
  },

  '/lh-comp/uws/ent/mohurd/search/build/company/detail/qualification/level': ({ request, store }) => {
    // Compared as text, so that an id sent as a string also matches the stored number.
    const rows = store.marketQualifications.filter(row => String(row.entId) === text(request.entId))
    // Destructuring takes out the two ids, which the contract's `CompanyQualification` doesn't
    // have; the other fields are sent as they are stored.
    return page(rows.sort((a, b) => byName(a.qualificationName, b.qualificationName)), request,
      ({ qualificationId: _id, entId: _entId, ...qualification }) => qualification)
  },

  '/lh-comp/uws/ent/mohurd/search/build/company/detail/registrar': ({ request, store }) =>
    page(staffOf(store, 'registrar', request), request, ({ name, idCard, category, major, certificateNo, dateOfIssue }) =>
      ({ name, idCard, registeredCategory: category, registeredMajor: major, certificateNo, dateOfIssue })),

  '/lh-comp/uws/ent/mohurd/search/build/company/detail/manager': ({ request, store }) =>
    page(staffOf(store, 'manager', request), request, ({ name, category, certificateNo, dateOfIssue, validityPeriod }) =>
      ({ name, certificateCategory: category, certificateNo, dateOfIssue, validityPeriod })),

  '/lh-comp/uws/ent/mohurd/search/build/company/detail/registrar/type': ({ request, store }) =>
    categoriesOf(staffOf(store, 'registrar', { name: request.name })),

  '/lh-comp/uws/ent/mohurd/search/build/company/detail/manager/type': ({ request, store }) =>
    categoriesOf(staffOf(store, 'manager', { name: request.name })),

  '/lh-comp/uws/ent/mohurd/search/build/company/detail/credit/score': ({ request, store }) => {
    // Without a credit record for the company, both lists are empty.
    const credit = store.marketCredits.get(companyNamed(store, request.name)?.entId)
    return { housingMunicipalCreditScoreVo: credit?.housing ?? [], landscapingCreditScoreVo: credit?.landscaping ?? [] }
  },

  '/lh-comp/uws/mohurd/query_relationship/query_tender_cooperation_build': call =>
    page(partnersOf(call, call.request.tenderCorpName, award => award.ownerName), call.request, ({ name, count, amount }) =>
      ({ buildCorpName: name, prjNumCnt: count, tenderMoneySum: amount })),

  '/lh-comp/uws/mohurd/query_relationship/query_tender_cooperation_agent': call =>
    page(partnersOf(call, call.request.tenderCorpName, award => award.agencyName), call.request, ({ name, count, amount }) =>
      ({ agencyCorpName: name, prjNumberTenderee: count, tenderMoneySum: amount })),
}

/**
 * The whole name has to match, unlike in the searches, which use `contains`. The result is
 * undefined for an unknown name, and callers have to cope with that.
 */
function companyNamed(store: Service['store'], name: unknown): Stored<MarketEnterprise> | undefined {
  const wanted = text(name)
  return store.marketEnterprises.find(company => company.companyName === wanted)
}

/**
 * `name` is the company's name here, `managerName` that of the person, for registrars too.
 */
type StaffFilter = Incoming<{ name: string, managerName: string, registeredCategory: string, certificateNo: string }>

/**
 * All filters have to fit at once. For an unknown company `entId` is compared with undefined,
 * which no person has, so the result is empty. The two calls for categories pass only the
 * company's name: the choice they offer covers its whole staff of that kind.
 */
function staffOf(store: Service['store'], kind: MarketPerson['kind'], wanted: StaffFilter): Stored<MarketPerson>[] {
  const company = companyNamed(store, wanted.name)
  return store.marketPersons.filter(person => person.entId === company?.entId && person.kind === kind
    && contains(person.name, wanted.managerName)
    && equals(person.categoryPath, wanted.registeredCategory)
    && contains(person.certificateNo, wanted.certificateNo)).sort((a, b) => byName(a.name, b.name))
}

/**
 * The map keeps one entry for each path, at the place where the path first occurred: staff with
 * the paths a, b, a give a, b. If names differ for one path, the last one is shown.
 */
function categoriesOf(staff: Stored<MarketPerson>[]): StaffCategory[] {
  return [...new Map(staff.map(person => [person.categoryPath, person.category]))].map(([path, type]) => ({ path, type }))
}

/** How often and how much the company has won with each partner, by the award notices. */
function partnersOf(service: Service, winner: unknown, partner: (award: Award) => string) {
  // Awards name their winner by `entId`, so the name sent has to be resolved first.
  const company = companyNamed(service.store, winner)
  const partners = new Map<string, { name: string, count: number, amount: number }>()
  for (const award of awards(service).filter(each => each.winnerEntId === company?.entId)) {
    const name = partner(award)
    const { count, amount } = partners.get(name) ?? { count: 0, amount: 0 }
    // Rounding to two decimals after each addition keeps floating-point errors from adding up: 0.1
    // + 0.2 is stored as 0.3, not 0.30000000000000004.
    partners.set(name, { name, count: count + 1, amount: Math.round((amount + award.amount) * 100) / 100 })
  }
  return [...partners.values()].sort((a, b) => byName(a.name, b.name))
}
