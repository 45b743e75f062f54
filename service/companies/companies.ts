import type { Handlers } from '../engine/gateway'
import { bidRoleName, enterpriseRole } from './role-names'
import { memberOf } from './viewer'

export const companies: Handlers<'/lh-comp/uws/ent_rbac/ent/bind/detail' | '/lh-comp/uws/ent_rbac/ent/default/user/role'> = {
  '/lh-comp/uws/ent_rbac/ent/bind/detail': ({ store, files, viewer }) => {
    const current = store.users.get(viewer.userId)?.currentEntId
    return store.members.filter(member => member.userId === viewer.userId).map((member) => {
      const company = store.companies.get(member.entId)!
      return {
        entId: company.entId,
        enterpriseName: company.enterpriseName,
        entNameStr: company.enterpriseName,
        entHeadImg: files.picture(company.entHeadImg),
        entDesc: company.entDesc,
        entStatus: company.certifiedAt ? 1 : 0,
        needReplenishment: company.needReplenishment,
        realName: member.realName,
        roleName: enterpriseRole(member).roleName,
        auditStepStatus: company.certifiedAt ? 1 : null,
        dftStatus: company.entId === current ? 1 as const : 0 as const,
      }
    })
  },

  '/lh-comp/uws/ent_rbac/ent/default/user/role': (call) => {
    const { roleCode, bidRoleCode, entId } = memberOf(call)
    const company = call.store.companies.get(entId)!
    return { roleCode, bidRoleCode, bidRoleName: bidRoleName(company, bidRoleCode), userGroupList: [] }
  },
}
