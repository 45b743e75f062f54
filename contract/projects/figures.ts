import type { DateTime, Id, Nothing } from '../envelope'

/** The workbench's tiles: each counts the list that it leads to. */
export interface WorkbenchFigures {
  projCollected: number
  projAnalysis: number
  projCostcalc: number
  projDeciion: number
  projDocBuild: number
  projDocAudit: number
  projDocSubmit: number
  projOpenBid: number
  myTaskUncompleted: number
  myTaskFinish: number
  allProjTotal: number
  allProjWin: number
  allProjLose: number
  /** In percent of the decided projects. */
  allProjWinProcess: number
  allProjLoseProcess: number
  waitTransactFinishProcess: number
  waitTransactUncompletedProcess: number
  nextBidOpenTime: DateTime | null
  todayOpenCount: number
  tomorrowOpenCount: number
}

export interface PersonalFigures {
  totalNum: number
  collectNum: number
  buildNum: number
  openingSoonNum: number
}

export interface BidFigure {
  /** A day, or a month ("YYYY-MM"). */
  dateValue: string
  bidTenderCount: number
  bidAwardCount: number
}

export interface FigureServices {
  '/lh-bidctr/uws/proj_bid_flow/statistic/home_part_count': { request: Nothing, reply: WorkbenchFigures }
  '/lh-bidctr/uws/pe/home_part_count': { request: Nothing, reply: PersonalFigures }
  '/lh-bidctr/uws/proj_bid_flow/statistic/bid_statistic': {
    /** 1 this month by days, 2 this quarter, 3 this year by months. */
    request: { timeType: number }
    reply: BidFigure[]
  }
  '/lh-bidctr/uws/proj/bidflow/project_inf/leader/list': { request: Nothing, reply: { userId: Id, realName: string }[] }
  '/lh-bidctr/uws/proj/bidflow/project_inf/group/list': { request: Nothing, reply: { groupId: Id, groupName: string }[] }
}
