/*
 * Finds the tender sections that the signed-in user's saved rule fits. A published section enters
 * once, by its award notice or else its tender notice, as things stood at the end time. The rule
 * becomes a list of tests that a section must pass in full, and what remains is sorted by notice
 * time.
 */
import type { RobotRule } from '@/contract/tenders/robot'
import type { Viewer } from '../../accounts/tokens'
import { newestFirst } from '../../engine/lists'
import type { Service } from '../../service'
import { among, mentions, regions, type NoticeFilter } from '../notices/search'
import { suffices } from '../qualifications'
import { leading, type Leading } from '../sections'

/** What the caller's robot has collected, newest first. */
export function robotMatches({ store, clock, viewer }: Service & { viewer: Viewer | undefined }): Leading[] {
  const robot = store.robots.get(viewer?.userId)
  if (!robot?.configured) return []
  const { rule, pausedAt } = robot
  // A paused robot has what was published before the pause.
  const end = rule.ifStop === 1 ? pausedAt : clock.text()
  const fits = ruleFilter(rule)
  const matches = store.sections.all()
    .flatMap(section => leading(section, end) ?? [])
    .filter(each => (!rule.bidFlowStepStatus.length || rule.bidFlowStepStatus.includes(each.kind)) && fits(each))
  return newestFirst(matches, ({ notice }) => notice.noticeTime)
}

/** An empty list asks for nothing. */
function ruleFilter(rule: RobotRule): NoticeFilter {
  const levels = rule.companyQualifTypeList.map(({ nodeVal }) => nodeVal)
  const asked = [
    regions(rule.projCityList),
    among(rule.projCenterList, ({ section }) => section.tradeCenterCode),
    among(rule.projTypeList, ({ section }) => section.projType),
    levels.length > 0 && qualifications(levels, rule.qualifTypeFlag === 2),
    mentions(rule.projKeywordsList, { fullText: rule.searchScope === 1, anyOrder: rule.ifLike === 1 }),
  ].filter(test => test !== false)
  // With no tests left, every() holds, so a rule that asks for nothing lets each section through.
  return published => asked.every(test => test(published))
}

/**
 * A section without requirements fits no level, so it drops out once the rule names one. A wanted
 * 1101 fits a tender that asks for 1102, but 1103 doesn't: suffices() needs the same category and
 * a code that is no greater.
 */
function qualifications(wanted: string[], all: boolean): NoticeFilter {
  return ({ section }) => {
    const asked = section.requirements.flatMap(({ levels }) => levels.map(({ infCode }) => infCode))
    const fits = (level: string) => asked.some(each => suffices(level, each))
    return all ? wanted.every(fits) : wanted.some(fits)
  }
}
