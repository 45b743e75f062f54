import { computed, defineComponent, h, type Component, type Ref } from 'vue'
import type { Id, ResponseEnvelope, TabbedPage } from '@/contract/envelope'
import type { AllProjectsFilter, OpeningFilter, PersonalTaskFilter, PutAwayFilter } from '@/contract/projects/lists'
import type { ProjectRow, StepCode } from '@/contract/projects/project'
import { useUserStore } from '@/ui/core/stores/user'
import type { ListState } from '@/ui/kit/pages/useTablePage'
import type { LhTab } from '@/ui/kit/tabs/LhTabs.vue'
import type { ProjectButton } from './project-buttons'
import type { ProjectColumn } from './project-list/columns'
import ProjectList from './project-list/ProjectList.vue'
import type { ProjectSearch } from './project-list/search-fields'

export type TabValue = number | string

/** All that one list or another is searched by. */
export type ProjectQuestion = AllProjectsFilter & PutAwayFilter & OpeningFilter & PersonalTaskFilter

/** All that sets one list of bid projects apart from the others. */
export interface ProjectListDefinition {
  title?: string
  /** Beside the title. */
  tip?: string
  header?: Component
  request: (question: ProjectQuestion) => Promise<ResponseEnvelope<TabbedPage<ProjectRow>>>
  tabs?: LhTab<TabValue>[]
  /** The open tab, where the screen keeps it itself, as in its address. */
  tab?: Ref<TabValue>
  /** Sent in place of the open tab. */
  listType?: number
  /** The step whose projects the service lists. */
  currentNodeCode?: StepCode
  /** Where the list stands, if it is found there again after its tab was closed. */
  state?: ListState
  /** A click on the open tab asks for its first page. */
  tabsReload?: boolean
  search?: ProjectSearch[]
  columns: ProjectColumn[]
  /** The tab where a project may stand more than once. Its rows can't be ticked. */
  repeats?: TabValue
  /** Whether a project's notice can be read; by default it can unless there is none. */
  hasNotice?: (row: ProjectRow) => boolean
  /** Those of a row, by the tab that it was loaded for. */
  buttons: (row: ProjectRow, tab: TabValue | undefined) => ProjectButton[]
  /** Lets the ticked rows be deleted together. */
  deletion?: {
    request: (question: { instId: Id[] }) => Promise<ResponseEnvelope>
    isOffered?: (tab: TabValue | undefined) => boolean
  }
}

/** The screen of a list. The definition is made anew with each screen and for each role, so it may ask for that and keep state. */
export function defineProjectList(define: () => ProjectListDefinition): Component {
  const List = defineComponent(() => {
    const definition = define()
    return () => h(ProjectList, { definition })
  })
  return defineComponent(() => {
    const user = useUserStore()
    // Whoever signs out has none any more: the lists behind other tabs would ask for their rows in nobody's name.
    const role = computed<PropertyKey | undefined>(before => user.knowsRoles ? user.bidRoleCode : before)
    return () => h(List, { key: role.value })
  })
}

/** What every list tells of a tender at its end. */
export const tenderColumns: ProjectColumn[] = ['cityName', 'ownerName', 'ownerLinkName', 'ownerLinkPhone', 'bidFlowFileId', 'bidFiles']

/** Tabs with the values 1, 2 and so on, as most services count them. How many projects each has comes with an answer. */
export const tabsOf = (...labels: string[]): LhTab<TabValue>[] => labels.map((label, at) => ({ label, value: at + 1, num: -1 }))
