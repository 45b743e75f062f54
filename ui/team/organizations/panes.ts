/*
 * Describes the panes for associations with other organisations: those that exist, requests to
 * associate, and requests to dissolve an association. Each pane brings its search fields, columns,
 * request and row actions as data, so one page can draw them all in the same way. The request
 * functions bring the service's different answers into one form, a list of rows in `data`. The two
 * panes of requests share their columns and get their pair of actions from `decisions`.
 */
import type { OrgAssociation, OrgRequest, OrgRequestFilter } from '@/contract/companies/associations'
import type { ResponseEnvelope } from '@/contract/envelope'
import { decideApply, disassociate, getApplyList, getJoinList } from '@/ui/core/api/companies/associations'
import { isCompanyManager } from '@/ui/core/utils/roles'
import type { SearchField } from '@/ui/kit/search/fields'
import type { TableField } from '@/ui/kit/table/fields'

/**
 * The two kinds of row carry different ids, so code that needs `applyId` has to check for it
 * first.
 */
export type OrgRow = OrgAssociation | OrgRequest

type Column = TableField<OrgRow, 'state' | 'actions'>
type Search = SearchField<keyof OrgRequestFilter>

/**
 * One thing the user can do with a row: what is asked, what is sent, and what is said afterwards.
 */
interface Action {
  label: string
  /** Ends or refuses something. */
  danger?: boolean
  /** The question before the action. `name` is the other organisation's name as markup. */
  question: (name: string) => string
  confirmButtonText?: string
  /**
   * Gets the whole row, since the panes need different ids from it: `entId` to dissolve an
   * association, `applyId` to decide on a request.
   */
  request: (row: OrgRow) => Promise<ResponseEnvelope>
  done: string
  /** The explanation that is shown if the service refuses the action. */
  refused?: { title: string, message: string }
}

export interface OrgPane {
  key: string
  label: string
  /** Filters the list by who made the request. The first choice is preset. */
  initiators?: { value: 0 | 1 | 2, label: string }[]
  hint?: string
  search: Search[]
  columns: Column[]
  /**
   * Has to answer with an array in `data`, even if the service sends none.
   */
  request: (filter: object) => Promise<ResponseEnvelope<OrgRow[]>>
  actions: Action[]
}

const all = { value: null, label: '全部' }
/** Preset with an empty text, since the service expects the field even if nobody has touched it. */
const status = (label: string, options?: { value: number | null, label: string }[]): Search => ({ type: options && 'select', prop: 'status', label, options, default: '' })
const nickName: Search = { prop: 'nickName', label: '组织名称', default: '' }
/**
 * The numbers 2 and 3 are the same that `decisions` sends when a request is approved or refused.
 */
const states = [all, { value: 1, label: '待审批' }, { value: 2, label: '已同意' }, { value: 3, label: '已拒绝' }]

/** The service sends requests below `list`, but associations as a bare list. */
const requests = (applyType: 1 | 2) => async (filter: object): Promise<ResponseEnvelope<OrgRow[]>> => {
  // `applyType` comes after the filter, so a field of that name in the filter can't turn one pane
  // into the other.
  const reply = await getApplyList({ ...filter, applyType })
  return { ...reply, data: reply.data?.list ?? [] }
}

const associations = async (filter: object): Promise<ResponseEnvelope<OrgRow[]>> => {
  const reply = await getJoinList(filter)
  // Keeps the rest of the reply and replaces only a missing list, so an empty result needs no
  // special case in the table.
  return { ...reply, data: reply.data ?? [] }
}

/**
 * `hidden` is a function so that the role is looked up when the table asks. When this module
 * loads, the user may not be known yet. The width depends on the pane: 120 for one action, 208 for
 * two.
 */
const actions = (width: number): Column => ({ type: 'slot', prop: 'actions', label: '操作区', attrs: { width }, hidden: () => !isCompanyManager() })

const requestColumns: Column[] = [
  { prop: 'entName', label: '申请组织名称' },
  { prop: 'applyRealName', label: '申请人' },
  { type: 'slot', prop: 'state', label: '审批状态' },
  { prop: 'createTime', label: '申请时间' },
  actions(208),
]

/**
 * Makes the two actions for a pane of requests. `what` goes into the labels and also picks the
 * wording of the question: 关联 asks about 建立关联, any other value about 解除关联. Only the approval
 * spells out the consequence, on a line of its own, and only the refusal is marked as dangerous.
 */
function decisions(what: string, consequence: string, agreed: string): Action[] {
  // Takes the status first and the row later, so both actions can share it. The check for
  // `applyId` narrows the union to a request.
  const request = (status: 2 | 3) => (row: OrgRow) => decideApply({ applyId: 'applyId' in row ? row.applyId : '', status })
  return [
    { label: `同意${what}`, question: name => `确定同意与「${name}」${what === '关联' ? '建立关联' : '解除关联'}吗？<br>${consequence}`, confirmButtonText: '同意', request: request(2), done: agreed },
    { label: `拒绝${what}`, danger: true, question: name => `确定拒绝与「${name}」${what === '关联' ? '建立关联' : '解除关联'}吗？`, confirmButtonText: '拒绝', request: request(3), done: '已拒绝' },
  ]
}

export const panes: OrgPane[] = [
  {
    key: 'joined',
    label: '已关联的组织',
    hint: '关联组织帮助不同组织之间高效、安全的跨组织协作。',
    search: [status('关联方式', [all, { value: 1, label: '本组织发起' }, { value: 2, label: '对方组织发起' }]), nickName],
    columns: [
      { prop: 'entName', label: '组织名称' },
      { prop: 'dept', label: '我方共享给对方的部门或成员' },
      { prop: 'logTime1', label: '对方共享给我方的部门或成员' },
      { prop: 'joinType', label: '关联方式', outputFormat: by => by === 2 ? '对方组织发起' : '本方组织发起' },
      actions(120),
    ],
    request: associations,
    actions: [{
      label: '解除关联',
      danger: true,
      question: name => `确定发起解除「${name}」关联吗？`,
      // Passes on `entId` alone, not the row with its display texts.
      request: ({ entId }) => disassociate({ entId }),
      done: '解除成功',
      refused: { title: '无法解除', message: '当前企业有成员正在项目任务中，暂时无法解除关联，如有疑问请联系在线客服' },
    }],
  },
  {
    key: 'joining',
    label: '申请关联的组织',
    initiators: [{ value: 2, label: '对方发起的' }, { value: 1, label: '本组织发起的' }],
    search: [status('审批状态', states), nickName],
    columns: requestColumns,
    request: requests(1),
    actions: decisions('关联', '同意后将与对方组织建立关联，两个组织内的成员可以跨组织协作。', '关联成功'),
  },
  {
    key: 'leaving',
    label: '申请解除关联的组织',
    initiators: [{ value: 0, label: '对方发起的' }, { value: 1, label: '本组织发起的' }],
    search: [status('审批状态'), nickName],
    columns: requestColumns,
    request: requests(2),
    actions: decisions('解除', '解除关联后，两个组织内的成员将无法再进行跨组织协作。', '解除成功'),
  },
]
