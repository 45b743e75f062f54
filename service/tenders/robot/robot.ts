/*
 * Answers the requests that read a user's robot settings, save them and count what the robot has
 * found. The settings are one record per user in the robots table; until the first save, robotOf()
 * supplies defaults without storing them. Saving goes through readRule() and counting through
 * robotMatches(), so the counts stay at zero until a rule is saved.
 */
import type { RobotRule, RobotServices } from '@/contract/tenders/robot'
import { refuse } from '../../engine/answers'
import { formatTime } from '../../engine/clock'
import type { Handlers, SignedIn } from '../../engine/gateway'
import { ids, list, number, record, text } from '../../engine/read'
import { footprints } from '../../platform/marks'
import type { Robot } from '../records'
import { robotMatches } from './matches'

const MOST_KEYWORDS = 10
const DAY = 24 * 60 * 60_000

export const robot: Handlers<keyof RobotServices> = {
  '/lh-bidctr/uws/ent_bsi/ent_proj_subscribe_cfg/do_cfg_get': (call) => {
    const { bindPhone, bindEmail = '' } = call.store.users.get(call.viewer.userId)!
    const { rule, configured } = robotOf(call)
    return { ...rule, ifConfig: configured, keywordNum: MOST_KEYWORDS, bindPhone, bindEmail }
  },

  '/lh-bidctr/uws/ent_bsi/ent_proj_subscribe_cfg/do_cfg_edit': (call) => {
    const { request, store, clock } = call
    const before = robotOf(call)
    // The rule is replaced as a whole: a field that the request leaves out goes back to its
    // default.
    const rule = readRule(record(request.subscribeCfg))
    // pausedAt moves only when ifStop goes from 2 to 1. Saving again during a pause keeps the
    // earlier time, so nothing published since then slips in.
    store.robots.put({
      userId: before.userId,
      rule,
      // Push settings are saved without a rule.
      configured: before.configured || request.subscribeRule !== undefined,
      pausedAt: rule.ifStop === 1 && before.rule.ifStop === 2 ? clock.text() : before.pausedAt,
    })
  },

  '/lh-bidctr/uws/proj/project_inf/do_subscribe_robot_proj_num': (call) => {
    const now = call.clock.now()
    // Today and the six days before it make the seven calendar days of unreadNum. Cut to ten
    // characters, the days compare as text.
    const [today, yesterday, weekAgo] = [0, 1, 6].map(days => formatTime(now - days * DAY).slice(0, 10))
    const matches = robotMatches(call).map(({ section, notice }) => ({ projSecId: section.projSecId, day: notice.noticeTime.slice(0, 10) }))
    return {
      todayNum: matches.filter(({ day }) => day === today).length,
      yesterdayNum: matches.filter(({ day }) => day === yesterday).length,
      unreadNum: matches.filter(({ day, projSecId }) => day >= weekAgo && !footprints.has(call, 'section', projSecId)).length,
    }
  },
}

function robotOf({ store, clock, viewer }: SignedIn): Robot {
  return store.robots.get(viewer.userId) ?? { userId: viewer.userId, rule: readRule({}), configured: false, pausedAt: clock.text() }
}

/**
 * Must give a complete rule even for an empty record, because robotOf() takes its defaults from
 * that. ifStop becomes 1, which is paused, for anything but 2, and bidFlowStepStatus loses all
 * values other than 1 and 5.
 */
function readRule(sent: Record<string, unknown>): RobotRule {
  const keywords = list(sent.projKeywordsList).map(word => text(word, 50))
  if (keywords.length > MOST_KEYWORDS) refuse(`最多添加${MOST_KEYWORDS}个关键词`)
  return {
    cfgName: text(sent.cfgName, 50),
    projCityList: ids(sent.projCityList),
    projCenterList: ids(sent.projCenterList),
    companyQualifTypeList: list(sent.companyQualifTypeList).map(record)
      .map(({ nodeShowName, nodeVal }) => ({ nodeShowName: text(nodeShowName), nodeVal: text(nodeVal) })),
    qualifTypeFlag: number(sent.qualifTypeFlag) ?? 1,
    projKeywordsList: keywords,
    searchScope: number(sent.searchScope) ?? 2,
    ifLike: number(sent.ifLike) ?? 2,
    bidFlowStepStatus: ids(sent.bidFlowStepStatus).flatMap(kind => kind === '1' ? 1 : kind === '5' ? 5 : []),
    projTypeList: ids(sent.projTypeList),
    ifStop: number(sent.ifStop) === 2 ? 2 : 1,
    pushTimeList: ids(sent.pushTimeList),
    phonePushFlag: number(sent.phonePushFlag) === 1 ? 1 : 2,
    emailPushFlag: number(sent.emailPushFlag) === 1 ? 1 : 2,
  }
}
