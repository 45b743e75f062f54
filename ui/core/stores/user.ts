import { defineStore } from 'pinia'
import { isNavigationFailure, NavigationFailureType } from 'vue-router'
import type { SmsCode } from '@/contract/accounts/codes'
import type { AppQrState, PasswordSignIn, PasswordSignInReply, SignInKeys, WechatSignInReply } from '@/contract/accounts/sign-in'
import type { CompanyBinding, UserRoles } from '@/contract/companies/companies'
import type { ResponseEnvelope } from '@/contract/envelope'
import type { Edition, UserProfile } from '@/contract/platform/profile'
import { loginDesk, loginWindow } from '@/ui/core/host/window'
import * as account from '../api/account'
import { getUserRole } from '../api/roles'
import defaultAvatar from '../assets/avatar.svg'
import { VERSION_PERSONAL } from '../constants/editions'
import { succeeded } from '../request/request'
import { addRouteTables, useRouter } from '../router/router'
import { WX_MINIAPP_ID } from '../settings'
import { readLocal, writeLocal } from '../storage/local'
import { getRefreshToken, getToken, removeAuthData, setAuthData } from '../storage/sign-in-keys'
import { phoneNumberMasker } from '../utils/texts'
import { veil } from '../utils/veil'
import { useGraphicalStore } from './graphical'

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
  /** A company that hasn't passed the audit. */
  uncertified: CompanyBinding | undefined
  roleInfo: Partial<UserRoles>
  /** A WeChat identity that still has to be bound to a phone. */
  tempOpenId: string
  belongVersion: Edition | undefined
  /** What follows a sign-in is being loaded. */
  loading: boolean
}

export const useUserStore = defineStore('user', {
  state: (): UserState => ({
    token: getToken() ?? '',
    userInfo: {},
    enterpriseList: [],
    enterpriseInfo: {},
    uncertified: undefined,
    roleInfo: { userGroupList: [] },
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
    async getUserInfo(): Promise<UserProfile> {
      const { data } = await account.getUserInfo()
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

    /** Answers all of the user's companies, those under audit too. */
    async getEnterpriseInfo(): Promise<CompanyBinding[]> {
      const { data } = await account.getEnterpriseListByCurUser()
      const current = data.find(company => company.dftStatus === 1)
      this.enterpriseList = data.filter(company => company.auditStepStatus === 1)
      this.uncertified = data.find(company => company.auditStepStatus !== 1)
      this.enterpriseInfo = current ?? {}
      writeLocal('CUR_ENTERPRISE', current)
      if (current) await this.getUserRoleInfo()
      else this.roleInfo = { userGroupList: [] }
      return data
    },

    async getUserRoleInfo(): Promise<void> {
      this.roleInfo = (await getUserRole()).data ?? {}
    },

    setEnterpriseInfo(company: CompanyBinding): void {
      this.enterpriseInfo = company
    },

    async loginByPwd(form: PasswordSignIn): Promise<ResponseEnvelope<PasswordSignInReply>> {
      const reply = await account.loginByPwd(form)
      if (succeeded(reply)) complete(reply.data)
      return reply
    },

    async loginBySms(form: SmsCode & { mobile: string }): Promise<ResponseEnvelope<SignInKeys>> {
      const reply = await account.loginBySms(form)
      complete(reply.data)
      return reply
    },

    async registerBySms(form: SmsCode & { mobile: string, loginPwd: string }): Promise<SignInKeys> {
      const { data } = await account.registerBySms(form)
      complete(data)
      return data
    },

    async bindWxAccount(form: SmsCode & { mobile: string }): Promise<ResponseEnvelope<SignInKeys>> {
      const reply = await account.bindNewAccount({ ...form, ifcBindAppId: WX_MINIAPP_ID, userOpenid: this.tempOpenId })
      complete(reply.data)
      return reply
    },

    /** One look at whether the code has been confirmed in the app. */
    async loginByQrcode(code: { deviceId: string, qrToken: string }): Promise<ResponseEnvelope<AppQrState>> {
      const reply = await account.checkQrcodeStatus(code)
      if (reply.data.qrStatus === 3) complete(reply.data.loginData)
      return reply
    },

    async loginByWechatCode(callback: { ifcBindAppId: string, code: string }): Promise<{ data: WechatSignInReply, code: number }> {
      const { data, code } = await account.scanWeChatQrCodeToLogIn(callback)
      if (data.status === 1) complete(data)
      this.tempOpenId = data.openId
      return { data, code }
    },

    async successLogin(keys: SignInKeys): Promise<void> {
      this.tempOpenId = ''
      this.token = keys.token
      setAuthData(keys)
      await this.afterLogin()
    },

    /** Loads what the frame needs and leaves the sign-in page. The request layer has told the user of any failure. */
    async afterLogin(): Promise<void> {
      const lift = veil('正在登录')
      this.loading = true
      try {
        const [, companies] = await Promise.all([
          this.getUserInfo(),
          this.getEnterpriseInfo(),
          useGraphicalStore().getWallpaperConfiguration(),
        ])
        addRouteTables()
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
      const { data } = await account.refreshToken(keys)
      if (!hasKeys(data)) throw new Error('The refresh brought no keys')
      if (getRefreshToken() !== keys.refreshToken) throw new Error('The sign-in to be refreshed has ended')
      setAuthData(data)
      return data
    },

    reset(): void {
      removeAuthData()
      useGraphicalStore().forgetLock()
      this.$reset()
    },

    async logout(): Promise<true> {
      this.reset()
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

/** Accepted refusals and captcha demands come without keys. */
function hasKeys(data: unknown): data is SignInKeys {
  return typeof data === 'object' && data !== null && 'token' in data && Boolean(data.token)
}

/** The caller has its answer at once; loading the user goes on behind it. */
function complete(data: unknown): void {
  if (!hasKeys(data)) return
  void useUserStore().successLogin(data)
}
