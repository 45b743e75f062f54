import { createGlobalState } from '@vueuse/core'
import { ElMessage } from 'element-plus/es/components/message/index.mjs'
import { ref, watch } from 'vue'
import { getApplicationIcon, setApplicationIcon } from '@/ui/core/host/application-layout'
import { BUILD_ENV } from '@/ui/core/settings'
import { ownedState } from '@/ui/core/stores/owned'
import { useUserStore } from '@/ui/core/stores/user'
import type { ListChange } from '../useDragList'
import { arrange, cellsOf, DEFAULT_NUMBER_OF_GRILLES, freeCells, makeRoom, withHidden } from './arrangement'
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
  const appGroup = ref<GridItem[][]>([])
  const currentIndex = ref(0)
  const isEdit = ref(false)
  /** Whether the saved pages have been read. Before that, saving would overwrite them. */
  let read = false
  let stored: unknown
  /** Widgets that made room for one from another page, until they can go to that page. */
  let held: GridItem[] = []

  watch(() => user.isLogin, () => isEdit.value = false)
  const own = ownedState(() => {
    appGroup.value = []
    read = false
  }, 'edition')

  /** When the saved pages can't be read, those on display stay; without any, the default ones come. */
  async function init(): Promise<void> {
    if (!user.belongVersion) return
    try {
      const saved = await own(getApplicationIcon(user.belongVersion))
      if (!saved) return
      stored = saved.data
      show(stored)
      read = true
    } catch {
      if (!appGroup.value.length) show([])
    }
  }

  function show(saved: unknown) {
    if (user.belongVersion) appGroup.value = arrange(saved, defaultOrders[user.belongVersion], isAllowed).map(page => page.map(itemOf))
  }

  function startDrag(): void {
    isEdit.value = true
  }

  const usedPages = () => appGroup.value.filter(page => page.some(({ key }) => key !== SEAT))

  /** Tells whether the pages are stored. */
  async function save(): Promise<boolean> {
    try {
      if (user.belongVersion) await setApplicationIcon(user.belongVersion, withHidden(usedPages().map(page => page.map(({ key }) => key)), stored, isAllowed))
      return true
    } catch {
      ElMessage.error('桌面保存失败，请重试')
      return false
    }
  }

  /** Saves the arrangement without its empty pages. */
  async function exitEdit(): Promise<void> {
    if (!read) {
      ElMessage.error('桌面布局加载失败，本次调整未保存，请重新调整')
      isEdit.value = false
      return init()
    }
    if (!await save()) return
    appGroup.value = usedPages()
    isEdit.value = false
  }

  function unshiftPage(): void {
    appGroup.value.unshift(emptyPage())
  }

  function pushPage(): void {
    appGroup.value.push(emptyPage())
  }

  /**
   * A widget that is dragged to another page changes places with as much from there, so that both pages stay as full
   * as before. The page that gets the widget is told first. The user may leave the desktop or the client without
   * "退出编辑", so each move is saved at once.
   */
  function moveElement(pageIndex: number, { added, removed }: ListChange<GridItem>): void {
    const page = appGroup.value[pageIndex]
    if (added) {
      held = makeRoom(page.filter(item => item !== added), cellsOf(added.key)) ?? []
      appGroup.value[pageIndex] = page.filter(item => !held.includes(item))
    }
    if (removed) {
      page.splice(-1, 0, ...held)
      held = []
    }
    if (!added && read) void save()
  }

  return { appGroup, currentIndex, isEdit, init, startDrag, exitEdit, unshiftPage, pushPage, moveElement }
})

function isAllowed(key: WidgetKey): boolean {
  const { shownTo, isDev } = componentConfigMap[key]
  return (!shownTo || shownTo()) && (!isDev || BUILD_ENV === 'test' || BUILD_ENV === 'development')
}
