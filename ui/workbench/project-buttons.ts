import type { Person, ProjectRow } from '@/contract/projects/project'
import { escapeMarkup } from '@/ui/core/utils/texts'
import { WorkConfirm } from '@/ui/kit/dialogs/WorkConfirm'
import type { OpeningCheck } from './checkOpening'

/** A button of a project's row or card; `ProjectButton` draws it. It opens a page or does something by itself. */
export type ProjectButton = {
  label: string
  /** Only looks something up: outlined. The others go on with the work. */
  plain?: boolean
  /** Whether the opening is checked before the work goes on. If so, the button is grey once the bids have been opened. */
  check?: OpeningCheck
} & (OpensPage | Acts)

export interface OpensPage {
  path: string
  /** "edit" to work on the step, "watch" to see or judge it. */
  type?: string
}

interface Acts {
  act: () => unknown
  /** Waits for an answer. */
  busy?: boolean
  /** Only says why this way is closed: grey. Somebody may have opened it since the project was loaded. */
  refuses?: OpensPage
}

export const viewButton = (path = '/workbench/page/cost-estimation-page', type?: string): ProjectButton & OpensPage =>
  ({ label: '查看项目', plain: true, path, type })

/** The way to the project, or for whom it is closed the name of somebody who can open it. */
export function guardedView({ canLookDetail }: ProjectRow, inCharge: Person[] | undefined, view = viewButton(), nobody = '-'): ProjectButton {
  return canLookDetail ? view : { label: view.label, plain: true, refuses: view, act: () => tellWhomToAsk(inCharge?.[0]?.realName || nobody) }
}

function tellWhomToAsk(name: string): void {
  WorkConfirm({
    title: '温馨提示',
    type: 'warning',
    message: `未授予你参与该项目的权限，你无法进入查看和操作，可联系项目负责人分配名额<br>项目负责人：${escapeMarkup(name)}`,
    showCancelButton: false,
    confirmButtonText: '我知道了',
  })
}
