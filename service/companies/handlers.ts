/*
 * Joins the handlers of the company areas into one table by path, for the gateway to look up.
 */
import type { CompanyServices } from '@/contract/companies/services'
import type { Handlers } from '../engine/gateway'
import { associations } from './associations'
import { certification } from './certification'
import { companies } from './companies'
import { settings } from './settings'
import { departments } from './team/departments'
import { joining } from './team/joining'
import { members } from './team/members'
import { notices } from './team/notices'
import { roles } from './team/roles'

/**
 * Where two tables share a path, the one spread later wins without a warning, so each path should
 * have a single home.
 */
export const companyHandlers: Handlers<keyof CompanyServices> = {
  ...companies,
  ...certification,
  ...settings,
  ...associations,
  ...joining,
  ...members,
  ...departments,
  ...roles,
  ...notices,
}
