import type { CompanyServices } from '@/contract/companies/services'
import { companies } from './companies'

/** Paths that get "unknown path" for now. */
export type CompaniesUnanswered = Exclude<keyof CompanyServices, keyof typeof companyHandlers>

export const companyHandlers = {
  ...companies,
}
