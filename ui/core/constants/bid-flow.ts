/** The steps that have a list of their own, sent as `currentNodeCode`. */
export const BID_FLOW = {
  ANALYSIS: 10,
  COST_ESTIMATION: 20,
  BIDDING_DECISIONS: 40,
  EDIT_BIDDING_DOCUMENTS: 50,
  BID_REVIEW: 60,
  BID_SUBMISSION: 70,
  BID_OPENING: 80,
} as const

export interface StepStatus {
  text: string
  color: string
  bgcolor: string
}

/** The tag for each `stepStatus`. A map keeps the order in which filters offer them: a plain object would sort the numbers. */
export const STEP_STATUS: ReadonlyMap<number, StepStatus> = new Map([
  [0, { text: '未开始', color: '#FF8B00', bgcolor: 'rgba(255, 139, 0, 0.10)' }],
  [10, { text: '进行中', color: '#3450FF', bgcolor: 'rgba(52, 80, 255, 0.10)' }],
  [20, { text: '已完成', color: '#00BA34', bgcolor: 'rgba(0, 186, 52, 0.10)' }],
  [5, { text: '已退回', color: '#FF2608', bgcolor: 'rgba(255, 38, 8, 0.10)' }],
  [30, { text: '已关闭', color: '#262626', bgcolor: 'rgba(38, 38, 38, 0.10)' }],
])

export interface MakingStep {
  name: string
  /** The step's work page; it is opened with the instance's id under the query key named by `id`. */
  enterPath: string
  id: 'instId'
  button: string
  /** Takes the place of `button` once the documents are signed. */
  buttonRecord?: string
}

const step = (name: string, page: string, button: string): MakingStep =>
  ({ name, enterPath: `/workbench/page/${page}`, id: 'instId', button })

export const STANDARD_MAKING_PROCESS: { readonly [stepCode: number]: MakingStep | undefined } = {
  0: step('招标文件', 'analysis-review-page', '进入分析'),
  10: step('项目分析', 'analysis-review-page', '进入分析'),
  20: step('成本测算', 'enter-calculation-page', '进入测算'),
  30: step('成本测算审核', 'enter-calculation-audi-page', '进入审核'),
  40: step('决策', 'bid-decisions-page', '进入决策'),
  50: step('编辑标书', 'edit-bidding-documents-page', '进入编辑'),
  60: step('标书审核', 'enter-bid-review-page', '进入审核'),
  70: { ...step('标书递交', 'record-submit-res-page', '已完成签章'), buttonRecord: '记录递交结果' },
  80: step('开标', 'record-open-bid-page', '记录开标结果'),
}
