/*
 * Defines the list of all bid projects, whose open tab is held in the address and not in the page.
 * Reading the tab takes it from the query, and choosing another one replaces the route, from which
 * the new value is then read.
 */
import { computed, h } from 'vue'
import { getBidProjectAll, getHomepageData } from '@/ui/core/api/bid-flow/lists'
import { usePage } from '@/ui/core/page'
import { useRouter } from '@/ui/core/router/router'
import { useMonitorRouteKey } from '@/ui/core/utils/navigation/useMonitorRouteKey'
import { defineProjectList, tabsOf, type TabValue } from '../defineProjectList'
import { viewButton } from '../project-buttons'
import YearTotal from '../YearTotal.vue'
import { stageColumns, stageSearch } from './stages/defineStageList'

/** The open tab, kept in the address, since the workbench's home page links to certain tabs. */
function useTabOfAddress() {
  const router = useRouter()
  const { path } = usePage()
  const named = useMonitorRouteKey('tab')
  return computed<TabValue>({
    // The query holds text while the tabs' values are numbers, so "2" becomes 2; without a tab in
    // the address, the first one is open.
    get: () => Number(named.value || 1),
    // Replacing adds no entry to the browser's history. The new query holds nothing but the tab.
    set: tab => void router.replace({ path, query: { tab } }),
  })
}

export default defineProjectList(() => ({
  title: '全部投标项目',
  header: () => h(YearTotal, { request: getHomepageData, figure: 'allProjTotal' }),
  request: getBidProjectAll,
  tabs: tabsOf('全部项目', '未中标', '中标'),
  tab: useTabOfAddress(),
  search: [...stageSearch, 'currentNodeCode', 'projCreateTime'],
  columns: [...stageColumns(), 'query'],
  buttons: () => [viewButton()],
}))
