import type { Screen } from '../screens'

/** A tender with thirty competitors. */
const contested = {
  opening: {
    kvalue: '', stepBidWinStatus: null, resultDesc: '',
    competitorList: Array.from({ length: 30 }, (_, at) => ({ entName: `投标单位${at}`, competitorCost: 1e6 + at, creditScore: '80' })),
  },
}

export const screens: Screen[] = [
  { address: '/workbench/page/enter-calculation-page', step: 20, ready: '.work .el-form-item', field: '.work textarea' },
  { address: '/workbench/page/record-open-bid-page', step: 80, project: contested, ready: '.work .el-form-item', field: '.work [placeholder=请输入企业名称]' },
  { address: '/workbench/page/cost-estimation-page', step: 20, ready: '.bidding-process .current button' },
]
