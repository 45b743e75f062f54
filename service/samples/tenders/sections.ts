/*
 * Makes 140 tender sections whose dates are laid out around the present, so that every stage from
 * unpublished to awarded occurs. `courses` lists the dates, and the position in that list is the
 * index from which `sampleSections` and its helpers derive city, project, budget, contacts and
 * attachments. For each course the facts are made first, then the notices that quote them, and the
 * section is stored once with both. Inserting a course anywhere but at the end shifts the indexes
 * after it, and with them the special cases tied to fixed numbers.
 */
import dayjs, { type Dayjs } from 'dayjs'
import { times } from 'lodash-es'
import type { NoticeType } from '@/contract/tenders/notices'
import { levelKind, levelName } from '../../tenders/qualifications'
import type { TenderNotice, TenderSection } from '../../tenders/records'
import type { Samples } from '../samples'
import { nextOpenings, onWorkday } from '../times'
import { centreCode } from './market'
import { noticeText, paragraphsOf } from './notice-text'
import { projectClasses } from './projects'
import { cities, tenderUnit, type TenderUnit } from './units'

/**
 * Fixed width from year to second, so comparing two of these texts also compares the times.
 */
const time = (at: Dayjs) => at.format('YYYY-MM-DD HH:mm:ss')

const agencies = ['中衡招标咨询有限公司', '信达诚工程管理有限公司', '恒正项目管理有限公司', '筑信工程咨询有限公司']

/**
 * In each course the opening lies after the deadline.
 */
interface Course {
  published: Dayjs
  /** End of registration. */
  deadline: Dayjs
  opening: Dayjs
  awarded?: boolean
}

/**
 * Index ranges: 0–4 published today, 5–9 yesterday, 10–28 earlier, 29–34 with registration ending
 * soon, 35–44 with registration over, 45–69 awarded, 70–99 still to come, 100–139 long open.
 */
function courses(now: Dayjs): Course[] {
  const today = now.startOf('day')
  const at = (days: number, hour: number, minute = 0) => {
    const time = today.add(days, 'day').hour(hour).minute(minute)
    // Only dates before yesterday move back to a workday. Yesterday, today and later days stay put
    // even at a weekend, so that "yesterday" and "tomorrow" remain true.
    return days < -1 ? onWorkday(time, now) : time
  }
  const openFor = (days: number, published: Dayjs): Course => {
    // The opening is fixed first and registration ends three days before it at 17:00. With `days`
    // 18, the opening falls 21 days after publication, or on the nearest workday, and the deadline
    // follows it.
    const opening = onWorkday(published.startOf('day').add(days + 3, 'day'), now)
    return { published, deadline: opening.subtract(3, 'day').hour(17), opening: opening.hour(9).minute(30) }
  }
  const soon = nextOpenings(now)
  // Picks an early, a middle and a late slot. At 10:20 between two workdays there are 14 slots, so
  // 1, 7 and 12 are taken: 11:30, 14:30 and 9:00 tomorrow. The past openings need their own
  // `onWorkday`, as `at` leaves yesterday unmoved.
  const openings = [
    ...[0.1, 0.5, 0.9].map(part => soon[Math.floor(soon.length * part)]), at(1, 16), at(1, 16, 30),
    ...times(5, index => onWorkday(at(-1 - index, 9), now)),
  ]
  // `Math.max` keeps these on today's date: at 00:10 the first is published at 00:03, the other
  // four at midnight.
  return [
    ...times(5, index => openFor(18 + index, dayjs(Math.max(today.valueOf(), now.subtract(7 + index * 23, 'minute').valueOf())))),
    ...times(5, index => openFor(25 + index, at(-1, 13 + index))),
    ...times(19, index => openFor(55 + index, at(-2 - index * 2, 9, 10 + index))),
    // Registration ends on each of the next five days, and once within the hour.
    ...times(5, index => ({ published: at(-29 - index, 10), deadline: at(index + 1, 17), opening: onWorkday(at(index + 5, 14, 30), now) })),
    { published: at(-24, 11), deadline: now.add(30, 'minute'), opening: onWorkday(at(3, 10), now) },
    // Registration has ended: three open within 24 hours, two tomorrow, and five have opened.
    ...openings.map((opening, index) => ({ published: at(-37 - index, 9), deadline: at(-2 - index, 17), opening })),
    ...times(25, index => ({ ...openFor(22, at(-60 - index * 10, 9)), awarded: true })),
    // Still to be published, one a day.
    ...times(30, index => openFor(20, at(1 + index, 9))),
    // Open for weeks, so that there is enough to bid for.
    ...times(40, index => openFor(44 + index % 17, at(-8 - index, 9, 5 + index))),
  ]
}

/** Sections in an order that other samples rely on. One of them has every kind of notice. */
export function sampleSections(samples: Samples, winners: { entId: number, companyName: string }[]) {
  const now = dayjs(samples.clock.now())
  for (const [index, course] of courses(now).entries()) {
    const { published, opening, awarded } = course
    const section = sectionOf(samples, index, course)
    const notices = [noticeOf(samples, section, '3', published, index)]
    // Index 45 is the one with every kind: it gets a change here, an opening record below, and an
    // award as the first of the awarded courses.
    if ((index >= 10 && index < 24) || index === 45) notices.push(noticeOf(samples, section, '5', published.add(1, 'day').hour(15), index))
    if (index >= 45 && index < 48) notices.push(noticeOf(samples, section, '9', opening.add(2, 'hour'), index))
    // Index 27 is still open for registration and 69 is awarded, so `sampleMarks` can look for a
    // withdrawn section at either stage. `|| undefined` leaves the field unset instead of false.
    const takenDown = index === 27 || index === 69 || undefined
    if (awarded) {
      // The first three enterprises win more than half.
      const { entId: winnerEntId, companyName } = winners[index % 2 ? index % 3 : index % winners.length]
      // The award lies between 90.80% and 97.79% of the budget, rounded to two decimals. Index 51
      // hides its budget, so 900 stands in: 51 × 97 % 700 is 47, and 91.27% of 900 gives 821.43.
      const won = { ...section, winnerEntId, bidAwardAmt: Math.round((section.bidBudget ?? 900) * (9_080 + index * 97 % 700) / 100) / 100 }
      // Takes `won`, not `section`, because the text quotes the award amount.
      notices.push(noticeOf(samples, won, '11', onWorkday(opening.add(6, 'day'), now).hour(16), index, companyName))
      samples.store.sections.put({ ...won, notices, takenDown })
    } else {
      samples.store.sections.put({ ...section, notices, takenDown })
    }
  }
}

type Facts = Omit<TenderSection, 'notices'>

function sectionOf({ nextId }: Samples, index: number, { published, deadline, opening }: Course): Facts {
  const [regionCode, city] = cities[index % cities.length]
  const { projType, levels, works } = projectClasses[index % projectClasses.length]
  // Moves on one work every ten sections and wraps around: indexes 0–9 take the first work of
  // their class, 10–19 the second if there is one.
  const [work, budget] = works[Math.floor(index / 10) % works.length]
  // Some tender units keep their budget to themselves.
  const bidBudget = index % 9 === 6 ? undefined : budget
  // Must begin with the city's name, since `tenderUnit` finds the place by that prefix.
  const projName = `${city}市${work}`
  // The deposit is 2% of the budget in whole units and at least 1: a budget of 20 gives 0.4,
  // rounded to 0 and raised to 1. Without a budget it stays undefined.
  return {
    projSecId: nextId(),
    projName,
    projCode: `E${regionCode}${published.format('YYYYMMDD')}${String(index).padStart(3, '0')}`,
    ...unitOf(projName, index),
    agencyName: `${city}${agencies[index % agencies.length]}`,
    regionCode,
    projType,
    bidBudget,
    bidTendDeposit: bidBudget && Math.max(1, Math.round(bidBudget * 0.02)),
    bidApplyTimeEnd: time(deadline),
    bidOpenTime: time(opening),
    bidTendDepositEndTime: time(deadline),
    guarantees: index % 3 ? [] : [
      { channelsPartnersName: '闽汇融资担保有限公司', guaranteeTypeName: '投标保函', endtime: time(deadline.subtract(1, 'day')) },
      { channelsPartnersName: '海丝财产保险股份有限公司', guaranteeTypeName: '投标保证保险', endtime: time(deadline.subtract(2, 'hour')) },
    ],
    tradeCenterCode: centreCode(regionCode),
    requirements: levels.map(infCode => ({ qualifTypeName: levelKind(infCode), levels: [{ infCode, name: levelName(infCode) }] })),
  }
}

/** The tender unit with whom to call there. Some name nobody, and one names two people with their numbers. */
function unitOf(projName: string, index: number): TenderUnit {
  const unit = tenderUnit(projName)
  // Here `noticeText` refers readers to the tender documents instead of a contact.
  if (index % 11 === 5) return { ...unit, ownerLinkName: '', ownerLinkPhone: '' }
  return index === 11 ? { ...unit, ownerLinkPhone: `${unit.ownerLinkPhone}${unit.ownerLinkName}，13800000311林工` } : unit
}

function noticeOf({ nextId, file, pdf }: Samples, section: Facts, noticeType: NoticeType, at: Dayjs, index: number, winner = ''): TenderNotice {
  // Only tender announcements carry files, and every fourth index has none. Index 0 gets the PDF
  // alone, index 1 also the bill of quantities and the drawings.
  const attached = noticeType === '3' && index % 4 !== 3
  // Page and PDF are made from the same text, so they can't contradict each other.
  const html = noticeText(section, noticeType, winner)
  return {
    noticeId: nextId(),
    noticeType,
    noticeTime: time(at),
    dataMtime: time(at),
    html,
    hasSource: index % 6 !== 5,
    fileIds: attached ? [pdf('招标文件', section.projName, paragraphsOf(html)), ...index % 2 ? [file('xlsx', '工程量清单'), file('zip', '施工图纸')] : []] : [],
  }
}
