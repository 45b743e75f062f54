/*
 * Lists screens of the bidding work, with data enlarged where the amount matters: many competitors
 * in an opening, many members in the bid groups. Entries with a `step` open on a task that waits
 * at that step.
 */
import { mainMembers } from '@/service/samples/people'
import type { Service } from '@/service/service'
import type { Screen } from '../screens'

/** A tender with thirty competitors. */
const contested = {
  opening: {
    kvalue: '', stepBidWinStatus: null, resultDesc: '',
    competitorList: Array.from({ length: 30 }, (_, at) => ({ entName: `投标单位${at}`, competitorCost: 1e6 + at, creditScore: '80' })),
  },
}

/** Each bid group gets twenty members. */
function fillGroups(service: Service) {
  // `slice` takes at most twenty, so with only 12 main members each group would get those 12.
  // Every group gets the same ids.
  const memberIds = mainMembers(service).map(({ userId }) => userId).slice(0, 20)
  service.transaction(() => {
    for (const { groupId } of service.store.bidGroups.all()) service.store.bidGroups.patch(groupId, { memberIds })
  })
}

export const screens: Screen[] = [
  { address: '/workbench/page/enter-calculation-page', step: 20, ready: '.work .el-form-item', field: '.work textarea' },
  { address: '/workbench/page/record-open-bid-page', step: 80, project: contested, ready: '.work .el-form-item', field: '.work [placeholder=请输入企业名称]' },
  { address: '/workbench/bidGroup', prepare: fillGroups, opener: '.row-buttons a:nth-child(2)', field: '.bid-group-form input' },
  { address: '/workbench/page/cost-estimation-page', step: 20, ready: '.bidding-process .current button' },
]
