import type { CompanyRecordServices } from './companies'

export interface CompanyServices extends CompanyRecordServices {}
