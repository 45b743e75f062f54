import { createGlobalState } from '@vueuse/core'
import { computed, ref, shallowRef } from 'vue'
import type { Nothing, ResponseEnvelope } from '@/contract/envelope'
import type { RobotConfiguration } from '@/contract/tenders/robot'
import { getModelCfg, setModelCfg } from '@/ui/core/api/robot'
import { dataOf, succeeded } from '@/ui/core/request/request'
import { ownedState } from '@/ui/core/stores/owned'
import type { Answer } from '@/ui/kit/useAnswer'
import { useLatest } from '@/ui/kit/useLatest'

/** The robot's configuration. Empty until it has loaded, and before the user's first rule. */
export type RobotConfig = Partial<RobotConfiguration>

/** The robot that collects tender notices for the user. Each save sends its whole configuration, whatever has changed. */
export const useRobot = createGlobalState(() => {
  const robotConfig = shallowRef<RobotConfig>({})
  const isKnown = ref(false)
  /** The configuration couldn't be loaded the last time. */
  const failed = ref(false)
  /** Counts changes of what the robot finds: a start, a pause, another rule. */
  const ruleChanges = ref(0)
  /** Resolves when all saves so far have been answered. */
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
  /** The configuration as `AnswerContent` needs it. After a failure, the last known one stays. */
  const status = computed((): Answer<RobotConfig> => ({
    data: isKnown.value ? robotConfig.value : undefined,
    loading: !failed.value,
    failed: failed.value,
    again: () => updateRobotConfig().catch(() => {}),
  }))

  /** Loads the configuration. Every caller gets the answer to its own request, but only the newest answer is kept. */
  async function updateRobotConfig(): Promise<RobotConfig> {
    // Waits for saves that are still running, since they change what is stored.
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

  /** Waits for earlier saves, and adds the changes to what is stored by then: it may have been changed on another computer. */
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

  /** Starts or pauses the robot as its button says, even if somebody has done so elsewhere. The request layer tells the user of a failure. */
  async function bidReceivingOperation(): Promise<void> {
    await saveRobotConfig({ ifStop: allowSearch.value ? 1 : 2 }, {}).catch(() => undefined)
  }

  return { robotConfig, ruleChanges, status, stateLabel, allowSearch, ifConfig, updateRobotConfig, saveRobotConfig, bidReceivingOperation }
})

async function readRobotConfig(): Promise<RobotConfig> {
  return dataOf(await getModelCfg()) ?? {}
}
