import { defineStore } from 'pinia'
import { isNavigationFailure, NavigationFailureType } from 'vue-router'
import type { SmsCode } from '@/contract/accounts/codes'
import type { AppQrState, PasswordSignIn, PasswordSignInReply, SignInKeys, WechatSignInReply } from '@/contract/accounts/sign-in'
import type { CompanyBinding, UserRoles } from '@/contract/companies/companies'
import type { ResponseEnvelope } from '@/contract/envelope'
import type { Edition, UserProfile } from '@/contract/platform/profile'
import { loginDesk, loginWindow } from '@/ui/core/host/window'
import { above } from '../above'
import * as account from '../api/account'
import { getUserRole } from '../api/roles'
import defaultAvatar from '../assets/avatar.svg'
import { VERSION_ENT, VERSION_PERSONAL } from '../constants/editions'
import { dataOf, succeeded } from '../request/request'
import { addRouteTables, useRouter } from '../router/router'
import { WX_MINIAPP_ID } from '../settings'
import { readLocal, writeLocal } from '../storage/local'
import { getRefreshToken, getToken, removeAuthData, setAuthData, signInCount, startSignIn } from '../storage/sign-in-keys'
import { phoneNumberMasker } from '../utils/texts'
import { veil } from '../utils/veil'

export { defaultAvatar }

/** The profile with the names that screens read it by. */
export interface UserInfo extends UserProfile {
  avatar: string
  mobile: string
  email: string
  wechat: string
  regionCode: string
  regionText: string
  privacyMobile: string
}

interface UserState {
  token: string
  userInfo: Partial<UserInfo>
  /** Companies that have passed the audit. */
  enterpriseList: CompanyBinding[]
  /** The current company; empty without one. */
  enterpriseInfo: Partial<CompanyBinding>
  /** The company that the service works for since the user changed to it elsewhere. The client stays with the former one until its user decides. */
  changedTo: CompanyBinding | undefined
  /** The company that the user has just chosen here, until the service says which one it works for. */
  chosen: CompanyBinding | undefined
  /** A company that hasn't passed the audit. */
  uncertified: CompanyBinding | undefined
  roleInfo: Partial<UserRoles>
  /** The question about the roles has been answered for the current company, if only with none. */
  knowsRoles: boolean
  /** A WeChat identity that still has to be bound to a phone. */
  tempOpenId: string
  belongVersion: Edition | undefined
  /** What follows a sign-in is being loaded. */
  loading: boolean
}

/** Of several requests for the user, or for the company, only the answer to the last one counts. */
let newestProfile = 0
let newestCompany = 0

export const useUserStore = defineStore('user', {
  state: (): UserState => ({
    token: getToken() ?? '',
    userInfo: {},
    enterpriseList: [],
    enterpriseInfo: {},
    changedTo: undefined,
    chosen: undefined,
    uncertified: undefined,
    roleInfo: { userGroupList: [] },
    knowsRoles: false,
    tempOpenId: '',
    belongVersion: readLocal('CUR_VERSIONS'),
    loading: false,
  }),

  getters: {
    isLogin: state => state.token !== '',
    userId: state => state.userInfo.userId,
    nickName: state => state.userInfo.nickName,
    userName: state => state.enterpriseInfo.realName ?? state.userInfo.nickName ?? '',
    userEnterpriseNickname: state => state.enterpriseInfo.realName,
    enterpriseName: state => state.enterpriseInfo.enterpriseName ?? '',
    containEnterprises: state => Boolean(state.enterpriseInfo.enterpriseName),
    supplementInfo: state => state.enterpriseInfo.needReplenishment ?? false,
    /** -1 without a role. */
    roleCode: state => state.roleInfo.roleCode ?? -1,
    bidRoleCode: state => state.roleInfo.bidRoleCode ?? -1,
  },

  actions: {
    async getUserInfo(ask = account.getUserInfo): Promise<UserProfile> {
      const mine = ++newestProfile
      const data = dataOf(await ask())
      if (mine !== newestProfile) return data
      this.userInfo = {
        ...data,
        avatar: data.headImg?.srcImgUrl || defaultAvatar,
        mobile: data.bindPhone,
        email: data.bindEmail,
        wechat: data.bindWechat,
        regionCode: data.belonRegionCode,
        regionText: data.belonRegionFullName,
        privacyMobile: phoneNumberMasker(data.bindPhone),
      }
      return data
    },

    /** Returns all of the user's companies, those under audit too. */
    async getEnterpriseInfo(chosen?: CompanyBinding): Promise<CompanyBinding[]> {
      if (chosen) this.chosen = chosen
      const data = await this.learnCompany(account.getEnterpriseListByCurUser)
      const { entId } = this.enterpriseInfo
      // Without an answer the next page asks again.
      if (entId && currentOf(data)?.entId === entId) await this.getUserRoleInfo().catch(() => undefined)
      return data
    },

    /** Learns which company the service works for. If the user has changed it elsewhere, open pages still belong to the former one: the frame asks first. */
    async learnCompany(ask: typeof account.getEnterpriseListByCurUser): Promise<CompanyBinding[]> {
      const mine = ++newestCompany
      const data = dataOf(await ask()) ?? []
      // Somebody has asked again, or changed the company meanwhile.
      if (mine !== newestCompany) return data
      const current = currentOf(data)
      this.enterpriseList = data.filter(company => company.auditStepStatus === 1)
      this.uncertified = data.find(company => company.auditStepStatus !== 1)
      const { entId } = this.enterpriseInfo
      if (this.belongVersion === VERSION_ENT && entId && current && ![entId, this.chosen?.entId].includes(current.entId)) {
        this.changedTo = current
      } else {
        writeLocal('CUR_ENTERPRISE', current)
        this.workFor(current ?? {})
      }
      this.chosen = undefined
      return data
    },

    /** Whether the service still works for the company that the open pages are for. Also true where it works for none: then it refuses requests by itself. */
    async isCompanyCurrent(ask = account.getEnterpriseListByCurUser): Promise<boolean> {
      const { entId } = this.enterpriseInfo
      const current = currentOf(await this.learnCompany(ask))
      return !entId || !current || current.entId === entId
    },

    /**
     * Whether the service would save to the company that the page was opened for. Since then, somebody with several companies
     * may have changed to another one elsewhere: the frame asks about that.
     */
    async maySaveForCompany(): Promise<boolean> {
      const hasOthers = this.enterpriseList.length + (this.uncertified ? 1 : 0) > 1
      return this.belongVersion !== VERSION_ENT || !hasOthers || this.isCompanyCurrent()
    },

    async getUserRoleInfo(ask = getUserRole): Promise<void> {
      const { entId } = this.enterpriseInfo
      const roles = dataOf(await ask()) ?? {}
      if (entId !== this.enterpriseInfo.entId) return
      this.roleInfo = roles
      this.knowsRoles = true
    },

    setEnterpriseInfo(company: CompanyBinding): void {
      newestCompany++
      this.workFor(company)
    },

    /** The rights in one company say nothing about those in the next. */
    workFor(company: Partial<CompanyBinding>): void {
      if (company.entId !== this.enterpriseInfo.entId) {
        this.roleInfo = { userGroupList: [] }
        this.knowsRoles = false
      }
      this.enterpriseInfo = company
      this.changedTo = undefined
    },

    loginByPwd(form: PasswordSignIn): Promise<ResponseEnvelope<PasswordSignInReply>> {
      return signIn(account.loginByPwd(form))
    },

    loginBySms(form: SmsCode & { mobile: string }): Promise<ResponseEnvelope<SignInKeys>> {
      return signIn(account.loginBySms(form))
    },

    async registerBySms(form: SmsCode & { mobile: string, loginPwd: string }): Promise<SignInKeys> {
      return (await signIn(account.registerBySms(form))).data
    },

    bindWxAccount(form: SmsCode & { mobile: string }): Promise<ResponseEnvelope<SignInKeys>> {
      return signIn(account.bindNewAccount({ ...form, ifcBindAppId: WX_MINIAPP_ID, userOpenid: this.tempOpenId }))
    },

    /** Asks once whether the QR code has been confirmed in the app. */
    loginByQrcode(code: { deviceId: string, qrToken: string }): Promise<ResponseEnvelope<AppQrState>> {
      return signIn(account.checkQrcodeStatus(code), state => state.qrStatus === 3 && state.loginData)
    },

    async loginByWechatCode(callback: { ifcBindAppId: string, code: string }): Promise<{ data: WechatSignInReply, code: number }> {
      const before = signInCount()
      const { data, code } = await signIn(account.scanWeChatQrCodeToLogIn(callback), data => data.status === 1 && data)
      if (signInCount() === before) this.tempOpenId = data?.openId ?? ''
      return { data, code }
    },

    async successLogin(keys: SignInKeys): Promise<void> {
      this.tempOpenId = ''
      this.token = keys.token
      startSignIn(keys)
      await this.afterLogin()
    },

    /** Loads what the frame needs and leaves the sign-in page. The request layer has told the user of any failure. */
    async afterLogin(): Promise<void> {
      const lift = veil('正在登录')
      this.loading = true
      try {
        const answers = Promise.all([
          this.getUserInfo(),
          this.getEnterpriseInfo(),
          above().graphical().getWallpaperConfiguration().catch(() => undefined),
        ])
        addRouteTables()
        const [, companies] = await answers
        loginDesk()
        // The veil stays until the next screen is there: nobody is to see the sign-in page again.
        if (companies.length) {
          await new Promise(resolve => setTimeout(resolve, 100))
          await useRouter().replace('/switch-version')
        } else {
          this.belongVersion = VERSION_PERSONAL
          account.switchVersions(VERSION_PERSONAL).catch(() => undefined)
          await useRouter().replace('/desktop')
        }
      } catch (error) {
        console.warn('[sign-in]', error)
      } finally {
        this.loading = false
        lift()
      }
    },

    /** Only for the request layer, which sees to it that one refresh runs at a time. */
    async updateTokenInfo(keys: { accessToken: string, refreshToken: string }): Promise<SignInKeys> {
      const data = dataOf(await account.refreshToken(keys))
      if (!hasKeys(data)) throw new Error('The refresh brought no keys')
      if (getRefreshToken() !== keys.refreshToken) throw new Error('The sign-in to be refreshed has ended')
      setAuthData(data)
      return data
    },

    reset(): void {
      removeAuthData()
      this.$reset()
    },

    async logout(): Promise<true> {
      // A refused attempt to sign in ends nothing: a WeChat account that was scanned still waits to be bound to a phone number.
      if (this.isLogin) this.reset()
      const failure = await useRouter().replace('/login')
      if (!isNavigationFailure(failure, NavigationFailureType.duplicated)) loginWindow({ width: 900, height: 568 })
      return true
    },

    async backIndex(): Promise<true> {
      await useRouter().replace('/desktop?type=des')
      return true
    },
  },
})

const currentOf = (companies: CompanyBinding[]) => companies.find(company => company.dftStatus === 1)

/** Accepted refusals and captcha demands come without keys. */
function hasKeys(data: unknown): data is SignInKeys {
  return typeof data === 'object' && data !== null && 'token' in data && Boolean(data.token)
}

/**
 * The caller has its answer at once; the user is loaded afterwards. Keys count only while nobody else has
 * signed in since they were asked for.
 */
async function signIn<Data>(question: Promise<ResponseEnvelope<Data>>, keysIn: (data: Data) => unknown = data => data): Promise<ResponseEnvelope<Data>> {
  const before = signInCount()
  const reply = await question
  const keys = succeeded(reply) && reply.data && keysIn(reply.data)
  if (hasKeys(keys) && signInCount() === before) void useUserStore().successLogin(keys)
  return reply
}
