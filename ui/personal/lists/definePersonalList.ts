import { createGlobalState } from '@vueuse/core'
import { reactive, toRef, type Component } from 'vue'
import type { ProjectRow } from '@/contract/projects/project'
import { ownedState } from '@/ui/core/stores/owned'
import { startOfList } from '@/ui/kit/pages/useTablePage'
import { defineProjectList, type ProjectListDefinition } from '@/ui/workbench/defineProjectList'
import { viewButton, type ProjectButton } from '@/ui/workbench/project-buttons'

export const viewProject = viewButton('/person-workbench/projectDetail')
export const editDocuments = { label: '进入编辑', path: '/person-workbench/editBiDocPage', check: 'ask' } satisfies ProjectButton

/** For a task in a list. An archived bid is only looked at; a service that doesn't tell leaves all to be edited. */
export const taskButton = ({ canHandle }: Partial<ProjectRow>): ProjectButton => canHandle === false ? viewProject : editDocuments

/** Entered by hand, a project has no notice here, whatever address it names. */
export const isFromLibrary: ProjectListDefinition['hasNotice'] = row => row.projSource !== 2

/** A list of the user's own projects. It is found again as it was left, also after its tab was closed. */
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
