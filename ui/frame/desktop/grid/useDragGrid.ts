import { createGlobalState } from '@vueuse/core'
import { ElMessage } from 'element-plus/es/components/message/index.mjs'
import { ref, watch } from 'vue'
import type { Edition } from '@/contract/platform/profile'
import { getApplicationIcon, setApplicationIcon } from '@/ui/core/host/application-layout'
import { BUILD_ENV } from '@/ui/core/settings'
import { useUserStore } from '@/ui/core/stores/user'
import { checkBidRole } from '@/ui/core/utils/roles'
import { useLatest } from '@/ui/kit/useLatest'
import type { ListChange } from '../useDragList'
import { arrange, cellsOf, DEFAULT_NUMBER_OF_GRILLES, freeCells, makeRoom } from './arrangement'
import { componentConfigMap, defaultOrders, SEAT, type WidgetKey } from './widgets'

/** A widget on a page. `index` tells equal ones apart while they move. */
export interface GridItem {
  key: WidgetKey
  index: number
}

let count = 0
const itemOf = (key: WidgetKey): GridItem => ({ key, index: count++ })
const emptyPage = () => freeCells(DEFAULT_NUMBER_OF_GRILLES).map(itemOf)

/** The user's desktop in the current edition: its pages, and whether they are being arranged. */
export const useDragGrid = createGlobalState(() => {
  const user = useUserStore()
  const latest = useLatest()
  const appGroup = ref<GridItem[][]>([])
  const currentIndex = ref(0)
  const isEdit = ref(false)
  /** The edition whose pages are shown. */
  let edition: Edition | undefined
  /** Widgets that made room for one from another page, until they can go to that page. */
  let held: GridItem[] = []

  watch(() => user.isLogin, () => isEdit.value = false)

  /** Without an answer of the host the desktop is the default one. */
  async function init(): Promise<void> {
    const wanted = user.belongVersion
    if (!wanted) return
    const saved = await latest(getApplicationIcon(wanted).catch(() => ({ data: [] })))
    if (!saved) return
    edition = wanted
    appGroup.value = arrange(saved.data, defaultOrders[wanted], isAllowed).map(page => page.map(itemOf))
  }

  function startDrag(): void {
    isEdit.value = true
  }

  /** Pages with nothing on them are given up. */
  async function exitEdit(): Promise<void> {
    const pages = appGroup.value.filter(page => page.some(({ key }) => key !== SEAT))
    try {
      if (edition) await setApplicationIcon(edition, pages.map(page => page.map(({ key }) => key)))
      appGroup.value = pages
      isEdit.value = false
    } catch {
      ElMessage.error('桌面没有保存成功，请重试')
    }
  }

  function unshiftPage(): void {
    appGroup.value.unshift(emptyPage())
  }

  function pushPage(): void {
    appGroup.value.push(emptyPage())
  }

  /** Both pages of a move keep their size: the one that gets the widget gives others for it. It hears of the move first. */
  function moveElement(pageIndex: number, { added, removed }: ListChange<GridItem>): void {
    const page = appGroup.value[pageIndex]
    if (added) {
      held = makeRoom(page, cellsOf(added.key)) ?? []
      appGroup.value[pageIndex] = page.filter(item => !held.includes(item))
    }
    if (removed) {
      page.splice(-1, 0, ...held)
      held = []
    }
  }

  return { appGroup, currentIndex, isEdit, init, startDrag, exitEdit, unshiftPage, pushPage, moveElement }
})

function isAllowed(key: WidgetKey): boolean {
  const { authority, isDev } = componentConfigMap[key]
  return (!authority || checkBidRole(authority)) && (!isDev || BUILD_ENV === 'test' || BUILD_ENV === 'development')
}
