import { createGlobalState } from '@vueuse/core'
import { reactive, toRef, type Component } from 'vue'
import type { ProjectRow } from '@/contract/projects/project'
import { ownedState } from '@/ui/core/stores/owned'
import { startOfList } from '@/ui/kit/pages/useTablePage'
import { defineProjectList, type ProjectListDefinition } from '@/ui/workbench/defineProjectList'
import { viewButton, type ProjectButton } from '@/ui/workbench/project-buttons'

export const viewProject = viewButton('/person-workbench/projectDetail')
export const editDocuments = { label: '进入编辑', path: '/person-workbench/editBiDocPage', check: 'ask' } satisfies ProjectButton

/** The button for a task in a list. An archived bid can only be viewed. If the service doesn't tell, every bid can be edited. */
export const taskButton = ({ canHandle }: Partial<ProjectRow>): ProjectButton => canHandle === false ? viewProject : editDocuments

/** Whether the client has the project's notice. It has none for a project that was entered by hand, even if an address was given. */
export const isFromLibrary: ProjectListDefinition['hasNotice'] = row => row.projSource !== 2

/** A list of the user's own projects. It keeps its page, search and tab, even after it was closed. */
export function definePersonalList(definition: Omit<ProjectListDefinition, 'tab' | 'state' | 'tabsReload'>): Component {
  const firstTab = definition.tabs?.[0].value ?? ''
  const useState = createGlobalState(() => {
    const kept = reactive({ list: startOfList(), tab: firstTab })
    ownedState(() => Object.assign(kept, { list: startOfList(), tab: firstTab }))
    return kept
  })

  return defineProjectList(() => {
    const kept = useState()
    return { ...definition, tab: definition.tabs && toRef(kept, 'tab'), state: kept.list, tabsReload: true }
  })
}
