import type { CompanyServices } from '@/contract/companies/services'
import type { Handlers } from '../engine/gateway'
import { companies } from './companies'

export const companyHandlers: Handlers<keyof CompanyServices> = {
  ...companies,
}
