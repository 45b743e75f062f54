const MINUTE = 60_000
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

/** Times in milliseconds, sizes in bytes. Tests change single values while the service runs. */
export const defaults = {
  accessTokenLife: 2 * HOUR,
  refreshTokenLife: 7 * DAY,
  /** Two windows may refresh at once, so a used refresh token stays good for a moment. */
  usedRefreshTokenLife: MINUTE,
  codeLife: 5 * MINUTE,
  codeTries: 5,
  captchaLife: 5 * MINUTE,
  appQrLife: 2 * MINUTE,
  /** How long a WeChat identity without an account can be bound to one. */
  wechatBindingLife: 10 * MINUTE,
  /** Wrong passwords or unlock codes for one account, and codes to one number, before a captcha is asked for. */
  wrongTriesBeforeCaptcha: 3,
  codesBeforeCaptcha: 2,
  captchaWindow: 10 * MINUTE,
  /** A bid document takes its time to be joined, so that the joining can be interrupted. */
  joiningTime: 2000,
  storageLimit: 20 * 1024 ** 3,
  uploadLimit: 512 * 1024 ** 2,
  bodyLimit: 16 * 1024 ** 2,
  /** The password of all sample accounts that have one. */
  samplePassword: process.env.SAMPLE_PASSWORD ?? 'vuru2026',
  /** The next codes sent, in order; random ones when the list is empty. */
  nextCodes: [] as string[],
}

export type Settings = typeof defaults
