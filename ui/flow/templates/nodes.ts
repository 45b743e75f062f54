import type { FlowTemplateNode } from '@/contract/projects/groups'

/** A step of a flow template. */
export interface FlowNode {
  id: string
  name: string
  /** The workbench role in charge. Absent where the template binds none to the step. */
  role?: string
}

/** A template's chain begins and ends with nodes that are no steps. */
const ENDS = ['start_service', 'end_01']

export const readNodes = (nodes?: readonly FlowTemplateNode[] | null): FlowNode[] =>
  (nodes ?? []).filter(({ id }) => !ENDS.includes(id)).map(({ id, name, bindData, bindDataWbRoleName }) =>
    ({ id, name, role: bindDataWbRoleName || (bindData ? roleIn(bindData) : undefined) }))

function roleIn(bindData: string): string {
  try {
    const { wbRoleName } = JSON.parse(bindData) as { wbRoleName?: string }
    return wbRoleName ?? ''
  } catch {
    // A step whose data can't be read is shown without a role.
    return ''
  }
}
