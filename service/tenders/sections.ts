import type { NoticeKind, NoticeType } from '@/contract/tenders/notices'
import { found } from '../engine/answers'
import type { Stored } from '../engine/database'
import type { Service } from '../service'
import type { TenderNotice, TenderSection } from './records'

export const noticeTypeNames: Record<NoticeType, string> = { 3: '招标公告', 5: '变更公告', 11: '中标公告', 9: '开标' }

/** A notice with the section that it is about. */
export interface Published {
  section: Stored<TenderSection>
  notice: TenderNotice
}

/** The section, once something is published about it. */
export function sectionOf({ store, clock }: Service, projSecId: unknown): Stored<TenderSection> | undefined {
  const section = store.sections.get(projSecId)
  return section && section.notices[0].noticeTime <= clock.text() ? section : undefined
}

export function foundSection(service: Service, projSecId: unknown): Stored<TenderSection> {
  return found(sectionOf(service, projSecId), '标讯不存在或已删除')
}

/** What is published about the section by now, newest first. */
export function noticesOf(section: Stored<TenderSection>, now: string): TenderNotice[] {
  return section.notices.filter(notice => notice.noticeTime <= now).reverse()
}

/** The notice that stands for the section: its award, or else the tender. Stars, footprints and the robot go by this kind. */
export function leadingNotice(section: Stored<TenderSection>, now: string): { kind: NoticeKind, notice: TenderNotice } {
  const award = noticesOf(section, now).find(notice => notice.noticeType === '11')
  return award ? { kind: 5, notice: award } : { kind: 1, notice: section.notices[0] }
}

/** Everything published by now. */
export function published({ store, clock }: Service): Published[] {
  const now = clock.text()
  const entries: Published[] = []
  for (const section of store.sections.all())
    for (const notice of section.notices) if (notice.noticeTime <= now) entries.push({ section, notice })
  return entries
}

export interface Award {
  winnerEntId: number
  ownerName: string
  agencyName: string
  /** In 万元. */
  amount: number
}

/** Who won what from whom, one entry for each award notice. */
export function awards(service: Service): Award[] {
  return published(service).flatMap(({ section, notice }) =>
    notice.noticeType === '11' && section.winnerEntId !== undefined
      ? { winnerEntId: section.winnerEntId, ownerName: section.ownerName, agencyName: section.agencyName, amount: section.bidAwardAmt ?? 0 }
      : [])
}
