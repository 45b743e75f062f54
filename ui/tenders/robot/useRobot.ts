import { createGlobalState } from '@vueuse/core'
import { computed, ref, shallowRef } from 'vue'
import type { Nothing, ResponseEnvelope } from '@/contract/envelope'
import type { RobotConfiguration } from '@/contract/tenders/robot'
import { getModelCfg, setModelCfg } from '@/ui/core/api/robot'
import { dataOf, succeeded } from '@/ui/core/request/request'
import { ownedState } from '@/ui/core/stores/owned'
import type { Answer } from '@/ui/kit/useAnswer'
import { useLatest } from '@/ui/kit/useLatest'

/** Empty until it has been read, and before the user's first rule. */
export type RobotConfig = Partial<RobotConfiguration>

/** The user's collecting robot. Each save sends its configuration as a whole, whatever has changed. */
export const useRobot = createGlobalState(() => {
  const robotConfig = shallowRef<RobotConfig>({})
  const isKnown = ref(false)
  /** From a failed reading to the next one that succeeds. */
  const failed = ref(false)
  /** Counts what has changed what the robot finds: a start, a pause, another rule. */
  const ruleChanges = ref(0)
  /** Settled when all saves so far have been answered. */
  let saved: Promise<unknown> = Promise.resolve()
  const own = ownedState(() => {
    robotConfig.value = {}
    isKnown.value = false
    failed.value = false
    saved = Promise.resolve()
  })
  const latest = useLatest()

  const ifConfig = computed(() => robotConfig.value.ifConfig)
  const allowSearch = computed(() => Boolean(ifConfig.value) && robotConfig.value.ifStop === 2)
  const stateLabel = computed(() => !isKnown.value ? '-' : allowSearch.value ? '运行状态' : '空闲状态')
  /** For `AnswerContent`: what was known stays after a failure. */
  const status = computed((): Answer<RobotConfig> => ({
    data: isKnown.value ? robotConfig.value : undefined,
    loading: !failed.value,
    failed: failed.value,
    again: () => updateRobotConfig().catch(() => {}),
  }))

  /** Every caller gets the answer to its own question; only the newest one counts for all. */
  async function updateRobotConfig(): Promise<RobotConfig> {
    // Waits for the saves on their way, which are about to replace what is stored.
    const reading = saved.then(readRobotConfig)
    const config = await latest(own(reading)).catch(() => null)
    if (config !== undefined) failed.value = !config
    if (config) {
      robotConfig.value = config
      isKnown.value = true
    }
    return reading
  }

  /** Without `subscribeRule` the service takes the changes for push settings. */
  function saveRobotConfig(changes: RobotConfig, subscribeRule?: Nothing): Promise<ResponseEnvelope> {
    const saving = save(saved, changes, subscribeRule)
    saved = saving.catch(() => {})
    return saving
  }

  /** In its turn, and on top of what is stored then: it may have been changed at another computer. */
  async function save(before: Promise<unknown>, changes: RobotConfig, subscribeRule?: Nothing): Promise<ResponseEnvelope> {
    const stored = await own(before.then(readRobotConfig))
    if (!stored) throw new Error('Another user has signed in')
    const subscribeCfg = { ...stored, ...changes }
    const reply = await setModelCfg({ subscribeCfg, subscribeRule })
    if (succeeded(reply)) {
      // Whether the robot runs is only shown once the service says so.
      robotConfig.value = { ...subscribeCfg, ifStop: robotConfig.value.ifStop }
      if (subscribeRule) ruleChanges.value++
      updateRobotConfig().catch(() => {})
    }
    return reply
  }

  /** Does what its button says, whatever has become of the robot since. The request layer tells of a failure. */
  async function bidReceivingOperation(): Promise<void> {
    await saveRobotConfig({ ifStop: allowSearch.value ? 1 : 2 }, {}).catch(() => undefined)
  }

  return { robotConfig, ruleChanges, status, stateLabel, allowSearch, ifConfig, updateRobotConfig, saveRobotConfig, bidReceivingOperation }
})

async function readRobotConfig(): Promise<RobotConfig> {
  return dataOf(await getModelCfg()) ?? {}
}
