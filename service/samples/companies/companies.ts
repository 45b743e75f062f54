/*
 * Creates the main company, then the remaining sample accounts, and then one further company for
 * each state of certification. The steps are dated so that they follow from one another: accounts
 * at 90 days back, companies at 80, and members joining at 40. The ids of these companies are
 * finally handed to the sample of team life.
 */
import { hashPassword } from '../../accounts/passwords'
import { createUser, userByPhone } from '../../accounts/users'
import { decideCertification } from '../../companies/certification'
import { createCompany } from '../../companies/company'
import { joinCompany } from '../../companies/team/membership'
import { sampleAccounts, sampleUser, type SampleAccount } from '../people'
import type { Samples } from '../samples'
import { onDay } from '../times'
import { sampleMainCompany } from './main-company'
import { certify, handInPapers } from './papers'
import { sampleTeamLife } from './team-life'

/** Everybody who can sign in, and their companies in every state of certification. */
export function sampleCompanies(samples: Samples) {
  const { store } = samples
  // Hashed once and shared by all sample users.
  const password = hashPassword(samples.settings.samplePassword)
  sampleMainCompany(samples, password)
  for (const [who, { mobile, name }] of Object.entries(sampleAccounts)) {
    // The main company has already created some of these people as its staff, so only numbers
    // still unknown get a new user.
    if (!userByPhone(samples, mobile)) {
      onDay(samples, 90, 9, () => createUser(samples, mobile, {
        nickName: name, headImg: who === 'alone' ? samples.file('avatar4') : undefined,
        password: who === 'withoutPassword' ? undefined : password,
        disabled: who === 'disabled' || undefined,
        wxOpenId: who === 'wechat' ? 'wx-bound-1' : undefined,
      }))
    }
  }
  // The founder must already exist as a user, so this can be called only after the loop above.
  const found = (who: SampleAccount, enterpriseName: string) => {
    const { userId } = sampleUser(samples, who)
    return { userId, entId: onDay(samples, 80, 9, () => createCompany(samples, userId, { enterpriseName })).entId }
  }

  const partner = found('partner', '云岭路桥工程有限公司')
  certify(samples, partner.entId, partner.userId, {}, 79)
  store.companies.patch(partner.entId, { entJoinReviewFlag: 2 })
  join(samples, 'inTwoCompanies', partner.entId)

  const waiting = found('underReview', '青禾园林建设有限公司')
  // The papers are handed in and nothing is decided, which leaves this company waiting.
  handInPapers(samples, waiting.entId, waiting.userId, {})

  const refused = found('refused', '远帆市政工程有限公司')
  const certId = handInPapers(samples, refused.entId, refused.userId, {})
  // The text is the reason for the refusal, and it is given for the very papers handed in just
  // before.
  onDay(samples, 5, 14, () => decideCertification(samples, certId, '营业执照图片不清晰，请重新上传'))

  const supplement = found('supplement', '松涛建筑装饰有限公司')
  certify(samples, supplement.entId, supplement.userId, {}, 60)
  // Set after the certification, so the company is certified and still has papers to supply.
  store.companies.patch(supplement.entId, { needReplenishment: true })
  join(samples, 'supplementMember', supplement.entId)

  found('uncertified', '晨曦机电安装有限公司')
  sampleTeamLife(samples, partner.entId, { certified: supplement.entId, waiting: waiting.entId, refused: refused.entId })
}

function join(samples: Samples, who: SampleAccount, entId: number) {
  const { userId, nickName } = sampleUser(samples, who)
  onDay(samples, 40, 10, () => joinCompany(samples, { entId, userId, realName: nickName }))
}
