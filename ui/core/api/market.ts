/*
 * Looks up building enterprises and their people: a search for persons, then qualifications,
 * registered staff, managers and credit score of a company, and those it has worked with. All are
 * plain `post` requests that keep no state between calls.
 */
import { post } from '../request/post'

export const searchPerson = post('/lh-comp/uws/ent/mohurd/search/person')
export const enterpriseQualification = post('/lh-comp/uws/ent/mohurd/search/qualification/level')
export const qualificationLevel = post('/lh-comp/uws/ent/mohurd/search/build/company/detail/qualification/level')
export const registeredPersonnel = post('/lh-comp/uws/ent/mohurd/search/build/company/detail/registrar')
/**
 * The path of the request above with `/type` added; the two requests for managers are paired
 * likewise.
 */
export const registrationCategorySelect = post('/lh-comp/uws/ent/mohurd/search/build/company/detail/registrar/type')
export const administrativeStaff = post('/lh-comp/uws/ent/mohurd/search/build/company/detail/manager')
export const administrativeStaffSelect = post('/lh-comp/uws/ent/mohurd/search/build/company/detail/manager/type')
export const obtainCreditScore = post('/lh-comp/uws/ent/mohurd/search/build/company/detail/credit/score')

/** The tenderers that have awarded the enterprise a contract, and the agents that it has worked with. */
export const queryTenderCooperationBuild = post('/lh-comp/uws/mohurd/query_relationship/query_tender_cooperation_build')
/**
 * The agents' half of the pair.
 */
export const queryTenderCooperationAgent = post('/lh-comp/uws/mohurd/query_relationship/query_tender_cooperation_agent')
