import { hashPassword } from '../accounts/passwords'
import type { Service } from '../service'

/** Enough to sign in with: a company's creator, and somebody without a company. */
export function samplePeople({ store, clock, nextId, settings, transaction }: Service) {
  transaction(() => {
    const password = hashPassword(settings.samplePassword)
    const createTime = clock.text()
    const company = store.companies.put({
      entId: nextId(), enterpriseName: '鹿溪建工集团有限公司', entDesc: '', entEmail: '', entPhone: '',
      entJoinReviewFlag: 1, needReplenishment: false, certifiedAt: createTime, createTime,
    })
    const creator = store.users.put({
      userId: nextId(), bindPhone: '13800000001', password, nickName: '周以宁', dataCtime: createTime,
      useVersionType: 2, currentEntId: company.entId,
    })
    store.members.put({
      entUserId: nextId(), entId: company.entId, userId: creator.userId, bindPhone: creator.bindPhone, realName: '周以宁',
      position: '总经理', bindEmail: '', roleCode: '0', bidRoleCode: '0', jobStepStatus: 1, createTime,
    })
    store.users.put({
      userId: nextId(), bindPhone: '13800000002', password, nickName: '用户0002', dataCtime: createTime, useVersionType: 1,
    })
  })
}
