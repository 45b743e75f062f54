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

/** All filters that any of the lists can send. */
export type ProjectQuestion = AllProjectsFilter & PutAwayFilter & OpeningFilter & PersonalTaskFilter

/** All that sets one list of bid projects apart from the others. */
export interface ProjectListDefinition {
  title?: string
  /** A hint beside the title. */
  tip?: string
  header?: Component
  request: (question: ProjectQuestion) => Promise<ResponseEnvelope<TabbedPage<ProjectRow>>>
  tabs?: LhTab<TabValue>[]
  /** The open tab, if the page keeps it by itself, for instance in its address. */
  tab?: Ref<TabValue>
  /** Sent to the service in place of the open tab's value. */
  listType?: number
  /** The step whose projects the service lists. */
  currentNodeCode?: StepCode
  /** The list's page and search, if they are to stay when its tab is closed. */
  state?: ListState
  /** A click on the tab that is open loads its first page again. */
  tabsReload?: boolean
  search?: ProjectSearch[]
  columns: ProjectColumn[]
  /** The tab in which a project may have several rows. These can't be ticked. */
  repeats?: TabValue
  /** Whether a project's notice can be read; by default it can unless there is none. */
  hasNotice?: (row: ProjectRow) => boolean
  /** The buttons of a row. `tab` is the one for which the row was loaded. */
  buttons: (row: ProjectRow, tab: TabValue | undefined) => ProjectButton[]
  /** Lets the ticked rows be deleted together. */
  deletion?: {
    request: (question: { instId: Id[] }) => Promise<ResponseEnvelope>
    isOffered?: (tab: TabValue | undefined) => boolean
  }
}

/** Makes the page component of a list. `define` is called anew for each page and role, so it may depend on the role and keep state. */
export function defineProjectList(define: () => ProjectListDefinition): Component {
  const List = defineComponent(() => {
    const definition = define()
    return () => h(ProjectList, { definition })
  })
  return defineComponent(() => {
    const user = useUserStore()
    // Keeps the former role after signing out: otherwise the lists behind other tabs would load again, without a user.
    const role = computed<PropertyKey | undefined>(before => user.knowsRoles ? user.bidRoleCode : before)
    return () => h(List, { key: role.value })
  })
}

/** The last columns of every list, with facts about the tender. */
export const tenderColumns: ProjectColumn[] = ['cityName', 'ownerName', 'ownerLinkName', 'ownerLinkPhone', 'bidFlowFileId', 'bidFiles']

/** Tabs with the values 1, 2 and so on, as most services number them. The number of projects in each comes with an answer. */
export const tabsOf = (...labels: string[]): LhTab<TabValue>[] => labels.map((label, at) => ({ label, value: at + 1, num: -1 }))
