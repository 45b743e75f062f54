/*
 * Answers which companies a user belongs to, which one is current, and what role they have there.
 * The current company is the currentEntId on the user; switching patches it after a membership
 * check. Making a company and searching for one by name lean on the helpers in company, which also
 * work out the status shown in the list.
 */
import type { OwnCompanyServices } from '@/contract/companies/companies'
import type { Handlers } from '../engine/gateway'
import { comparable } from '../engine/lists'
import { text } from '../engine/read'
import { groupsOf } from '../projects/membership'
import { certificationStep, companyStatus, createCompany, introduce } from './company'
import { bidRoleName, enterpriseRole } from './role-names'
import { takeKeptPlaces } from './team/membership'
import { memberOf } from './viewer'

export const companies: Handlers<keyof OwnCompanyServices> = {
  '/lh-comp/uws/ent_rbac/ent/bind/detail': (call) => {
    const { store, files, viewer } = call
    // Runs before the user and the memberships are read, so that what it changes already shows in
    // this answer.
    takeKeptPlaces(call, viewer.userId)
    const current = store.users.get(viewer.userId)?.currentEntId
    return store.members.filter(member => member.userId === viewer.userId).map((member) => {
      // A membership relies on its company existing; one left behind without it would make the
      // whole list fail.
      const company = store.companies.get(member.entId)!
      return {
        entId: company.entId,
        enterpriseName: company.enterpriseName,
        entNameStr: company.enterpriseName,
        entHeadImg: files.picture(company.entHeadImg),
        entDesc: company.entDesc,
        entStatus: companyStatus(call, company),
        needReplenishment: company.needReplenishment,
        realName: member.realName,
        roleName: enterpriseRole(member).roleName,
        auditStepStatus: certificationStep(call, company),
        dftStatus: company.entId === current ? 1 : 0,
      }
    })
  },

  '/lh-comp/uws/ent_rbac/ent/default/bind/update': (call) => {
    const member = memberOf(call, call.request.entId)
    // Reached only once memberOf has found the caller in that company.
    call.store.users.patch(call.viewer.userId, { currentEntId: member.entId })
    return { roleList: [enterpriseRole(member)] }
  },

  '/lh-comp/uws/ent_rbac/ent/default/user/role': (call) => {
    const member = memberOf(call)
    const { roleCode, bidRoleCode, entId } = member
    const company = call.store.companies.get(entId)!
    // The company is passed along because it can have its own names for workbench roles.
    return { roleCode, bidRoleCode, bidRoleName: bidRoleName(company, bidRoleCode), userGroupList: groupsOf(call, member) }
  },

  '/lh-comp/uws/ent_rbac/ent/create': (call) => {
    // createCompany adds the user as creator but leaves their currentEntId as it was.
    createCompany(call, call.viewer.userId, call.request)
  },

  '/lh-comp/uws/ent/entau_search/do_query': (call) => {
    // Both names go through comparable and must then be equal, so part of a name finds nothing.
    // Companies without a certification are left out.
    const name = comparable(text(call.request.entName).trim())
    const list = call.store.companies.filter(company => comparable(company.enterpriseName) === name && Boolean(company.certifiedAt))
    return { list: list.map(company => ({ entId: company.entId, ...introduce(call, company) })) }
  },
}
