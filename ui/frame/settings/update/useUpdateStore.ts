import { useTimeoutFn } from '@vueuse/core'
import { ElMessage } from 'element-plus/es/components/message/index.mjs'
import { defineStore } from 'pinia'
import { ref } from 'vue'
import type { UpdateState } from '@/contract/host'
import type { VersionReply } from '@/contract/platform/content'
import { getLastVersionInfo, getLastVersionInfoQuietly } from '@/ui/core/api/content'
import { listen, quietly } from '@/ui/core/host/bridge'
import { ipcApiRoute, specialIpcRoute } from '@/ui/core/host/channels'
import { dataOf } from '@/ui/core/request/request'

/** A newer client: the service offers it, the host finds, loads and installs it. */
export const useUpdateStore = defineStore('update', () => {
  const visible = ref(false)
  const forced = ref(false)
  const version = ref('')
  /** Release notes, HTML. */
  const notes = ref('')
  /** What the host said last; nothing while it looks. */
  const status = ref<UpdateState['status']>()
  const progress = ref('')
  const percentNumber = ref(0)
  /** Whether the user wants the update, which the host has to find again first. */
  const wanted = ref(false)
  /** Whether the update is being loaded. The dialog stays open meanwhile, so that nobody writes what the restart would cut off, but no longer than a minute without news. */
  const { isPending: arriving, start: awaitMore, stop: awaitNothing } = useTimeoutFn(() => {}, 60_000, { immediate: false })
  /** The user has asked for a newer client, and is told if there is none. */
  let curious = false

  /** Tells whether the service has answered. */
  async function check(byUser = false): Promise<boolean> {
    curious = byUser
    const latest = await (byUser ? getLastVersionInfo : getLastVersionInfoQuietly)().then(dataOf).catch(() => undefined)
    if (latest) offer(latest)
    return !!latest
  }

  function offer({ updateStatus, vsInf }: VersionReply) {
    if (updateStatus !== 1 && updateStatus !== 2) return nothingNew()
    forced.value = updateStatus === 1
    version.value = vsInf?.vsCode ?? ''
    notes.value = vsInf?.vsDesc ?? ''
    listen(specialIpcRoute.appUpdater, text => hear(JSON.parse(text)))
    look()
  }

  function look() {
    quietly(window.host?.invoke(ipcApiRoute.checkForUpdater))
  }

  function hear(state: string | UpdateState) {
    if (typeof state === 'string') {
      status.value = undefined
      return
    }
    status.value = state.status
    awaitNothing()
    if (state.status === 1) {
      visible.value = true
      if (wanted.value) download()
    } else if (state.status === 3) {
      awaitMore()
      visible.value = true
      progress.value = state.desc
      percentNumber.value = state.percentNumber ?? 0
    } else if (state.status === -1) {
      // An open dialog shows the failure itself.
      if (curious && !visible.value) ElMessage.error('检查更新失败，请重试')
      curious = wanted.value = false
    } else {
      visible.value = false
      if (state.status === 2) nothingNew()
    }
  }

  function nothingNew() {
    if (curious) ElMessage.success('当前已是最新版本')
    curious = wanted.value = false
  }

  /** After a failure the host has to look for the update again, before it can load it. */
  function update(): void {
    if (status.value === 1) return download()
    if (status.value !== -1) return void ElMessage.error('没有可用版本')
    wanted.value = true
    look()
  }

  function download() {
    wanted.value = false
    status.value = 3
    awaitMore()
    progress.value = ''
    percentNumber.value = 0
    quietly(window.host?.invoke(ipcApiRoute.downloadApp))
  }

  return { visible, forced, version, notes, status, progress, percentNumber, arriving, wanted, check, update }
})
