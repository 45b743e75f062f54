/*
 * Offers a fixed set of bid flows and remembers for each company which of them are switched on.
 * The flows are constants; the store holds only switches, keyed by company and template, and
 * `shown` joins the two for both the list and the detail. Bid groups build on the same constants,
 * taking their steps and, through `templateNodes`, the nodes to display.
 */
import type { FlowTemplate, GroupServices } from '@/contract/projects/groups'
import type { StepCode } from '@/contract/projects/project'
import type { WorkbenchRole } from '../../companies/records'
import { bidRoleName } from '../../companies/role-names'
import { found } from '../../engine/answers'
import type { Handlers } from '../../engine/gateway'
import { page } from '../../engine/lists'
import { number } from '../../engine/read'
import type { Service } from '../../service'
import { memberActor } from '../flow/actor'
import { writeLog } from '../flow/journal'
import { stepKind } from '../flow/steps'

/**
 * Requests here and the switch keys go by `tpltId`, but bid groups store `tpltSnsId`, so neither
 * can replace the other. The codes in `steps` must rise: `nextStep` takes the neighbour in the
 * array, and taking a step back compares codes.
 */
export interface FlowTemplateKind {
  tpltId: number
  tpltSnsId: number
  tpltName: string
  tpltDesc: string
  steps: StepCode[]
  /** Off until the company switches it on. */
  off?: boolean
}

/** The same four for every company, which switches them on and off for itself. */
export const flowTemplates: readonly FlowTemplateKind[] = [
  {
    tpltId: 1, tpltSnsId: 101, tpltName: '标准投标流程', tpltDesc: '从项目分析到开标的全部环节，适合大型项目',
    steps: [10, 20, 30, 40, 50, 60, 70, 80],
  },
  {
    tpltId: 2, tpltSnsId: 102, tpltName: '简化审核流程', tpltDesc: '成本测算完成后直接进入决策，不设成本审核',
    steps: [10, 20, 40, 50, 60, 70, 80],
  },
  {
    tpltId: 3, tpltSnsId: 103, tpltName: '快速投标流程', tpltDesc: '跳过项目分析与成本测算，适合工期紧张的项目',
    steps: [40, 50, 60, 70, 80],
  },
  {
    tpltId: 4, tpltSnsId: 104, tpltName: '直接编标流程', tpltDesc: '指派后立即编辑标书，适合小额项目',
    steps: [50, 60, 70, 80], off: true,
  },
]

/** The workbench role in charge of a step. */
const inCharge: Partial<Record<StepCode, WorkbenchRole>> = {
  10: '1001', 20: '1002', 30: '1000', 40: 'root', 50: '1001', 60: '1000', 70: '1001', 80: '1001',
}

/**
 * The company must exist, as its own names for the roles are looked up. A role without a name
 * there is given as empty text.
 */
export function templateNodes({ store }: Service, entId: number, { steps }: FlowTemplateKind) {
  const company = store.companies.get(entId)!
  return steps.map((code) => {
    const { node, name } = stepKind(code)
    const role = bidRoleName(company, inCharge[code]) ?? ''
    return { id: node, name, bindData: JSON.stringify({ wbRoleName: role }), bindDataWbRoleName: role }
  })
}

export const flowTemplateHandlers: Handlers<keyof GroupServices & `${string}/tplt_cfg/${string}`> = {
  '/lh-bidctr/uws/proj_bid_flow/tplt_cfg/list': (call) => {
    const { entId } = memberActor(call)
    const templates = flowTemplates.map(template => shown(call, entId, template))
    // Switched-off templates are dropped before paging, so they take no room on a page.
    return page(number(call.request.openStatus) === 1 ? templates.filter(each => each.openStatus === 1) : templates, call.request)
  },

  '/lh-bidctr/uws/proj_bid_flow/tplt_cfg/detail': call =>
    shown(call, memberActor(call).entId, templateOf(call.request.tpltId)),

  '/lh-bidctr/uws/proj_bid_flow/tplt_cfg/mdf_tplt_open_staus': (call) => {
    const { entId, realName } = memberActor(call)
    const { tpltId, tpltName } = templateOf(call.request.tpltId)
    // Whatever doesn't read as 1 is stored as 2, so a switch holds one of two values.
    const openStatus = number(call.request.openStatus) === 1 ? 1 : 2
    call.store.flowTemplateSwitches.put({ key: `${entId}/${tpltId}`, openStatus })
    writeLog(call, entId, realName, 'BIDFLOW', `${openStatus === 1 ? '启用' : '关闭'}了投标流程「${tpltName}」`)
  },
}

function templateOf(tpltId: unknown): FlowTemplateKind {
  // Compared as text, so 3 and "3" find the same template.
  return found(flowTemplates.find(template => String(template.tpltId) === String(tpltId)), '投标流程不存在')
}

/**
 * A stored switch outweighs the default: template 4 is shown with 2 until the company switches it
 * on, then with 1. The start and end nodes are added for display and are not steps of a project.
 */
function shown(service: Service, entId: number, template: FlowTemplateKind): FlowTemplate {
  const { tpltId, tpltSnsId, tpltName, tpltDesc, off } = template
  return {
    tpltId, tpltSnsId, tpltName, tpltDesc,
    openStatus: service.store.flowTemplateSwitches.get(`${entId}/${tpltId}`)?.openStatus ?? (off ? 2 : 1),
    feTpltDefDtlDto: {
      nodeList: [{ id: 'start_service', name: '开始' }, ...templateNodes(service, entId, template), { id: 'end_01', name: '结束' }],
    },
  }
}
