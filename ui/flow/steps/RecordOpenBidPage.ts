/*
 * Defines the page that records how a bid opening ended and who competed. The chosen result
 * decides which of two save buttons appears: with a result, saving completes the step; without
 * one, it stores the entries and loads the page again. Their conditions exclude each other, so
 * both never show at once. Competitors are rows in the form, and adding one only changes the form
 * until it is saved.
 */
import type { Id } from '@/contract/envelope'
import type { Competitor, OpeningForm } from '@/contract/projects/steps'
import { getOpenBidDetail, saveOpenBid } from '@/ui/core/api/bid-flow/opening'
import type { FormField } from '@/ui/kit/form/field'
import { isFilled } from '@/ui/kit/form/rules'
import { stepPage } from './frame/stepPage'
import { completion, mayWork } from './parts/actions'
import { filesField, heading } from './parts/fields'
import { completed } from './parts/outcomes'

/**
 * The position of a label is the value that is sent, from 0 for '未记录' to 4 for '废标'. Reordering
 * would change the meaning of stored results, and isDecided relies on 0 being the undecided one.
 */
const results = ['未记录', '已中标', '未中标', '流标', '废标'].map((label, value) => ({ label, value }))

/**
 * The prop is a path into the form, such as 'competitorList.0.entName' for the first row. Such
 * paths aren't keys of the form's type, hence FormField<never>.
 */
const competitorFields = (_: Competitor, row: number): FormField<never>[] => [
  { prop: `competitorList.${row}.entName`, label: '企业名称' },
  { prop: `competitorList.${row}.competitorCost`, label: '投标报价', type: 'input-number', span: 12, attrs: { append: '元' } },
  { prop: `competitorList.${row}.creditScore`, label: '信用分', span: 12 },
]

type Form = Omit<OpeningForm, 'instId'> & { competitorList: Competitor[] }

const save = {
  label: '保存',
  look: 'next',
  question: completion,
  // A row without any filled value is sent as {}, not left out, so the list keeps its length and
  // order.
  send: ({ instId, form: { kvalue, stepBidWinEnum, resultDesc, competitorList } }: { instId: Id, form: Form }) => saveOpenBid({
    instId, kvalue, stepBidWinEnum, resultDesc, competitorList: competitorList.map(row => Object.values(row).some(value => isFilled(value)) ? row : {}),
  }),
} as const

/** Whether the bid's result is chosen. Then saving ends the step; before, it only stores what was entered. */
const isDecided = ({ form }: { form: Pick<Form, 'stepBidWinEnum'> }) => Number(form.stepBidWinEnum) > 0

export default stepPage({
  name: '记录开标结果',
  load: getOpenBidDetail,
  // Without a record the user starts with one empty row; a record without competitors gives no
  // rows.
  fill: stored => ({
    kvalue: stored?.kvalue,
    stepBidWinEnum: stored?.stepBidWinStatus,
    resultDesc: stored?.resultDesc,
    competitorList: stored ? stored.competitorList ?? [] : [{}],
  }),
  fields: state => [
    heading('开标结果'),
    { prop: 'kvalue', label: 'k值', span: 12 },
    { prop: 'stepBidWinEnum', label: '开标结果', type: 'select', options: results, span: 12 },
    { prop: 'resultDesc', label: '备注', type: 'textarea' },
    filesField(state, { prop: 'attachments', saved: state.stored?.attachFileJsonArray, code: 80, lasting: true }),
    heading('竞争对手信息'),
    ...state.form.competitorList.flatMap(competitorFields),
  ],
  actions: [
    { label: '添加', look: 'other', when: mayWork, after: ({ form }) => form.competitorList.push({}) },
    { ...save, when: state => mayWork(state) && isDecided(state), result: completed('开标阶段', () => '已结束') },
    { ...save, when: state => mayWork(state) && !isDecided(state), told: '保存成功', after: (_state, loadAll) => void loadAll() },
  ],
})
