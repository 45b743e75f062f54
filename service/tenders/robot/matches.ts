import type { RobotRule } from '@/contract/tenders/robot'
import type { Viewer } from '../../accounts/tokens'
import type { Stored } from '../../engine/database'
import type { Service } from '../../service'
import { among, mentions, regions, type NoticeFilter } from '../notices/search'
import type { TenderSection } from '../records'
import { leadingNotice, sectionOf } from '../sections'

/** The sections that the caller's robot has collected, newest first. */
export function robotMatches(service: Service & { viewer: Viewer | undefined }): Stored<TenderSection>[] {
  const { store, clock, viewer } = service
  const robot = store.robots.get(viewer?.userId)
  if (!robot?.configured) return []

  const now = clock.text()
  // What was published after a pause began is not collected.
  const { rule } = robot
  const end = rule.ifStop === 1 ? robot.pausedAt : now
  const fits = ruleFilter(rule)
  return store.sections
    .filter(section => sectionOf(service, section.projSecId) !== undefined)
    .map(section => ({ section, ...leadingNotice(section, now) }))
    .filter(({ kind, ...published }) => published.notice.noticeTime <= end
      && (!rule.bidFlowStepStatus.length || rule.bidFlowStepStatus.includes(kind)) && fits(published))
    .sort((a, b) => b.notice.noticeTime.localeCompare(a.notice.noticeTime))
    .map(({ section }) => section)
}

/** An empty list asks for nothing. */
function ruleFilter(rule: RobotRule): NoticeFilter {
  const how = { fullText: rule.searchScope === 1, anyOrder: rule.ifLike === 1 }
  const keywords = rule.projKeywordsList.map(keyword => mentions(keyword, how)).filter(test => test !== false)
  const levels = rule.companyQualifTypeList.map(({ nodeVal }) => nodeVal)
  const asked = [
    regions(rule.projCityList),
    among(rule.projCenterList, ({ section }) => section.tradeCenterCode),
    among(rule.projTypeList, ({ section }) => section.projType),
    levels.length > 0 && qualifications(levels, rule.qualifTypeFlag === 2),
    keywords.length > 0 && ((published: Parameters<NoticeFilter>[0]) => keywords.some(test => test(published))),
  ].filter(test => test !== false)
  return published => asked.every(test => test(published))
}

function qualifications(wanted: string[], all: boolean): NoticeFilter {
  return ({ section }) => {
    const required = section.requirements.flatMap(({ levels }) => levels.map(({ infCode }) => infCode))
    return all ? wanted.every(level => required.includes(level)) : wanted.some(level => required.includes(level))
  }
}
