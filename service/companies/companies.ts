import type { Handlers } from '../engine/gateway'
import { memberOf } from './viewer'

const roleNames = { '0': '创建者', 'root': '超级管理员', '1000': '团队成员' }
const bidRoleNames = { '0': '项目拥有者', 'root': '项目管理员', '1000': '主管', '1001': '投标专员', '1002': '预算员' }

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
        roleName: roleNames[member.roleCode],
        auditStepStatus: company.certifiedAt ? 1 : null,
        dftStatus: company.entId === current ? 1 as const : 0 as const,
      }
    })
  },

  '/lh-comp/uws/ent_rbac/ent/default/user/role': (call) => {
    const { roleCode, bidRoleCode } = memberOf(call)
    return { roleCode, bidRoleCode, bidRoleName: bidRoleCode && bidRoleNames[bidRoleCode], userGroupList: [] }
  },
}
