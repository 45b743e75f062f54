import type { Person, ProjectRow } from '@/contract/projects/project'
import { escapeMarkup } from '@/ui/core/utils/texts'
import { WorkConfirm } from '@/ui/kit/dialogs/WorkConfirm'
import type { OpeningCheck } from './checkOpening'

/** A button of a project's row or card; `ProjectButton` draws it. It opens a page or does something by itself. */
export type ProjectButton = {
  label: string
  /** The button only shows something, and has just an outline. All others go on with the work. */
  plain?: boolean
  /** Checks the time of the bid opening before the work goes on. The button is then grey once the bids have been opened. */
  check?: OpeningCheck
} & (OpensPage | Acts)

export interface OpensPage {
  path: string
  /** "edit" to work on the step, "watch" to see or judge it. */
  type?: string
}

interface Acts {
  act: () => unknown
  /** The button's request is running. */
  busy?: boolean
  /** The page that the user may not open. The button is grey and says why, after a check whether somebody has let them in since. */
  refuses?: OpensPage
}

export const viewButton = (path = '/workbench/page/cost-estimation-page', type?: string): ProjectButton & OpensPage =>
  ({ label: '查看项目', plain: true, path, type })

/** The button that opens a project. If the user may not open it, the button names somebody to ask. */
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
