/*
 * Gathers the service maps of the company area into one type, in which a path leads to its request
 * and reply.
 */
import type { AssociationServices } from './associations'
import type { CertificationServices } from './certification'
import type { OwnCompanyServices } from './companies'
import type { DepartmentServices } from './departments'
import type { JoiningServices } from './joining'
import type { MemberServices } from './members'
import type { NoticeServices } from './notices'
import type { RoleServices } from './roles'
import type { CompanySettingsServices } from './settings'

/**
 * Adds no path of its own. Two parents declaring one path with incompatible types would not
 * compile.
 */
export interface CompanyServices extends OwnCompanyServices,
  CertificationServices,
  CompanySettingsServices,
  AssociationServices,
  JoiningServices,
  MemberServices,
  DepartmentServices,
  RoleServices,
  NoticeServices {}
