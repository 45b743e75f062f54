import dayjs from 'dayjs'
import { ElMessage } from 'element-plus/es/components/message/index.mjs'
import { defineStore } from 'pinia'
import { ref, watch, type Ref } from 'vue'
import type { UnlockReply } from '@/contract/accounts/account'
import type { CaptchaProof, CodeSending, CodeTicket } from '@/contract/accounts/codes'
import type { Id } from '@/contract/envelope'
import type { WallpaperConfiguration } from '@/contract/platform/profile'
import { obtainVerificationCode as sendCode, passwordUnlocking, unlockByCode } from '../api/account'
import { getSkinSettings, skinOperation } from '../api/skins'
import { dataOf, succeeded } from '../request/request'
import { useRouter } from '../router/router'
import { APP_ID, ASSET_URL } from '../settings'
import { localEntry } from '../storage/local'
import { ownedState } from './owned'
import { useTagsViewStore } from './tags-view'
import { useUserStore } from './user'

interface ChosenWallpaper {
  id: Id
  src: string
}

const defaultWallpaper = `${ASSET_URL}/windows/assets/bg.png`

/** While the client is locked: the address that was left. A restart must not lift the lock. */
const lock = localEntry<string>(`${APP_ID}_lock`)

/** A start shows what was chosen last until the service has answered, so that no other picture flashes up. */
const lastWallpaper = localEntry<string>(`${APP_ID}_wallpaper`)
const lastLockWallpaper = localEntry<string>(`${APP_ID}_lockWallpaper`)

export const useGraphicalStore = defineStore('graphicalStore', () => {
  const leavePreviousPage = ref(lock.get() ?? '')
  const lockStatus = ref(lock.get() !== undefined)
  watch([lockStatus, leavePreviousPage], ([locked, page]) => locked ? lock.set(page) : lock.remove(), { flush: 'sync' })

  /** Unlocking leads back to the page on display, whatever path the caller names. "Back" never leads to the lock screen, which would lock the client again. */
  async function lockPage(_path?: string): Promise<void> {
    leavePreviousPage.value = useRouter().currentRoute.value.fullPath
    lockStatus.value = true
    await useRouter().replace('/lock')
  }

  async function unlockPage(): Promise<void> {
    void useTagsViewStore().delView({ path: '/lock' })
    const [path] = leavePreviousPage.value.split('?')
    const next = path && path !== '/lock' ? leavePreviousPage.value : '/desktop'
    forgetLock()
    await useRouter().replace(next)
  }

  function forgetLock(): void {
    lockStatus.value = false
    leavePreviousPage.value = ''
  }

  /** What the service has answered to the last unlock code that it sent. */
  const verifiyCodeInfo = ref<Partial<CodeTicket>>({})
  /** When the next unlock code may be sent at the earliest. */
  const smsSendingTime = ref('')
  let sending: Promise<CodeSending | null> | undefined
  ownedState(() => {
    forgetLock()
    verifiyCodeInfo.value = {}
    smsSendingTime.value = ''
    sending = undefined
  })

  /** Whoever asks while a code is on its way gets that one: a second would make the first worthless. */
  function obtainVerificationCode(proof?: CaptchaProof): Promise<CodeSending | null> {
    return sending ??= requestCode(proof).finally(() => { sending = undefined })
  }

  async function requestCode(proof?: CaptchaProof): Promise<CodeSending | null> {
    const { data } = await sendCode(proof)
    if (data?.sendStatus === 1) {
      verifiyCodeInfo.value = data
      smsSendingTime.value = dayjs().add(60, 'second').format('YYYY-MM-DD HH:mm:ss')
    }
    return data
  }

  /** An attempt to unlock waits for its answer. There is one at a time: a second would be answered when the client is open already. */
  const unlocking = ref(false)

  async function smsCodeUnlock({ smsCode, captchaImgCheck }: { smsCode: string, captchaImgCheck?: Partial<CaptchaProof> }): Promise<UnlockReply> {
    const { expiredTime, sign } = verifiyCodeInfo.value
    return unlockBy(unlockByCode({ smsCode, smsCodeExpiredTime: expiredTime, smsCodeSign: sign, ...captchaImgCheck && { captchaImgCheck } }))
  }

  async function pwdUnlock(form: { loginPwd: string, captchaImgCheck?: CaptchaProof }): Promise<UnlockReply> {
    return unlockBy(passwordUnlocking(form))
  }

  async function unlockBy(attempt: Promise<{ data: UnlockReply }>): Promise<UnlockReply> {
    unlocking.value = true
    try {
      const { data } = await attempt
      if (data.unlockStatus === 1) await unlockPage()
      return data
    } finally {
      unlocking.value = false
    }
  }

  const homepageBg = ref(lastWallpaper.get() ?? defaultWallpaper)
  const lockBg = ref(lastLockWallpaper.get() ?? defaultWallpaper)
  watch(homepageBg, lastWallpaper.set)
  watch(lockBg, lastLockWallpaper.set)

  /** Loads the wallpapers and the edition in use. What the user has changed since the request was sent stays. */
  async function getWallpaperConfiguration(): Promise<WallpaperConfiguration> {
    const user = useUserStore()
    const asked = { edition: user.belongVersion, homepage: homepageBg.value, lock: lockBg.value }
    const configuration = dataOf(await getSkinSettings())
    const { useVersionType, wp, lockWp } = configuration
    if (user.belongVersion === asked.edition) user.belongVersion = useVersionType
    if (homepageBg.value === asked.homepage) homepageBg.value = wp?.wpUrl?.url ?? defaultWallpaper
    if (lockBg.value === asked.lock) lockBg.value = lockWp?.wpUrl?.url ?? defaultWallpaper
    return configuration
  }

  const setHomepageWallpaper = settingOf(homepageBg, 2)
  const setLockScreenWallpaper = settingOf(lockBg, 3)

  return {
    lockStatus, leavePreviousPage, lockPage, unlockPage, forgetLock,
    verifiyCodeInfo, smsSendingTime, obtainVerificationCode, unlocking, smsCodeUnlock, pwdUnlock,
    homepageBg, lockBg, getWallpaperConfiguration, setHomepageWallpaper, setLockScreenWallpaper,
  }
})

/** Of two pictures chosen one after the other the second stays, whichever is answered last. */
function settingOf(shown: Ref<string>, opType: 2 | 3) {
  let newest = 0
  return async ({ id, src }: ChosenWallpaper): Promise<void> => {
    const mine = ++newest
    if (!succeeded(await skinOperation({ opType, value: 1, skinId: id })) || mine !== newest) return
    shown.value = src
    ElMessage.success('设置成功')
  }
}
