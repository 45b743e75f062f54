import { above } from '../above'
import { isUnanswered } from '../request/errors'
import { veil } from '../utils/veil'

/** Milliseconds that a start may take before its user is told what it waits for. */
const UNNOTICED = 2000
const PAUSE = 2000
const PATIENCE = 60_000

/**
 * Loads what no page opens without. A laptop wakes before its network: without an answer it tries again, and after a
 * minute asks the user whether to go on. It rejects after a refusal, and when the user gives up.
 */
export async function whenConnected(load: () => Promise<unknown>, isWanted: () => boolean): Promise<void> {
  const end = Date.now() + PATIENCE
  let lift = () => {}
  const timer = setTimeout(() => { lift = veil('正在连接网络') }, UNNOTICED)
  let failure: unknown
  try {
    do {
      if (failure) await new Promise(resolve => setTimeout(resolve, PAUSE))
      failure = await load().then(() => undefined, reason => reason)
      if (!failure) return
      if (!isUnanswered(failure) || !isWanted()) throw failure
    } while (Date.now() < end)
  } finally {
    clearTimeout(timer)
    lift()
  }
  // Asked only once the veil is gone, which would cover the question.
  if (await isGivenUp()) throw failure
  return whenConnected(load, isWanted)
}

function isGivenUp(): Promise<boolean> {
  return new Promise(resolve => above().confirm({
    title: '连接不上网络',
    message: '请检查网络后重试',
    confirmButtonText: '重试',
    cancelButtonText: '重新登录',
    callback: action => resolve(action === 'cancel'),
  }))
}
