import dayjs, { type Dayjs } from 'dayjs'
import type { NoticeType } from '@/contract/tenders/notices'
import type { TenderNotice, TenderSection } from '../../tenders/records'
import { levelKind, levelName } from '../../tenders/qualifications'
import type { Samples } from '../load'
import { centreCode, cities } from './market'
import { noticeText } from './notice-text'
import { projectClasses } from './projects'

const time = (at: Dayjs) => at.format('YYYY-MM-DD HH:mm:ss')

/** One in every price range of the search, and some unknown. */
const budgets = [8, 36, 75, 260, 780, 2_350, undefined, 12_800, 4_600, 460]

const owners = ['云汀城建发展有限公司', '澄湖产业投资有限公司', '紫樾教育投资有限公司', '鹏湾水务建设有限公司', '知行城市更新有限公司', '朗润交通投资有限公司']
const ownerCities = ['福州', '杭州', '南京', '深圳']
const agencies = ['中衡招标咨询有限公司', '信达诚工程管理有限公司', '恒正项目管理有限公司']
const people = ['陈工', '林工', '王工', '黄工', '郑工', '许工', '何工']

interface Dates {
  published: Dayjs
  /** End of registration. */
  deadline: Dayjs
  opening: Dayjs
}

/**
 * A hundred sections: 30 to come, one a day; 5 of today, 5 of yesterday, and 60 of the past months, of which the
 * oldest 25 are awarded. Between them lie those whose registration has ended: three open within 24 hours, two tomorrow.
 */
function datesOf(index: number, now: Dayjs): Dates {
  const startOfDay = now.startOf('day')
  const later = (start: Dayjs, days: number): Dates =>
    ({ published: start, deadline: start.add(days, 'day').hour(17).minute(0).second(0), opening: start.add(days + 3, 'day').hour(9).minute(30).second(0) })
  if (index < 5) {
    const published = now.subtract(7 + index * 23, 'minute')
    return later(published.isBefore(startOfDay) ? startOfDay : published, 18 + index)
  }
  if (index < 10) return later(startOfDay.subtract(1, 'day').hour(8 + index), 20 + index)
  if (index < 29) return later(startOfDay.subtract(index * 2 - 18, 'day').hour(9).minute(index), 45 + index)
  if (index < 34) return { published: startOfDay.subtract(index, 'day').hour(10), deadline: now.add(index - 28, 'day').subtract(90, 'minute'), opening: now.add(index - 24, 'day') }
  if (index === 34) return { published: startOfDay.subtract(24, 'day').hour(11), deadline: now.add(30, 'minute'), opening: now.add(3, 'day') }
  if (index < 45) {
    const endOfTomorrow = startOfDay.add(2, 'day').diff(now.add(1, 'day'), 'minute')
    const openings = [now.add(3, 'hour'), now.add(9, 'hour'), now.add(20, 'hour'), ...[1, 2].map(third => now.add(1, 'day').add(endOfTomorrow * third / 3, 'minute'))]
    return {
      published: startOfDay.subtract(index + 2, 'day').hour(9), deadline: startOfDay.subtract(index - 33, 'day').hour(17),
      opening: openings[index - 35] ?? startOfDay.subtract(index - 39, 'day').hour(9),
    }
  }
  if (index < 70) return later(startOfDay.subtract(60 + (index - 45) * 10, 'day').hour(9), 22)
  return later(startOfDay.add(index - 69, 'day').hour(9), 20)
}

export function sampleSections(samples: Samples, winners: { entId: number, companyName: string }[]) {
  const now = dayjs(samples.clock.now())
  for (let index = 0; index < 100; index++) {
    const dates = datesOf(index, now)
    const awarded = index >= 45 && index < 70
    // The first three enterprises win more than half.
    const winner = awarded ? winners[index % 2 ? index % 3 : index % winners.length] : undefined
    const section = sectionAt(samples, index, dates)
    const { published, opening } = dates
    const notices = [noticeOf(samples, section, '3', published, index)]
    if ((index >= 10 && index < 24) || index === 45) notices.push(noticeOf(samples, section, '5', published.add(1, 'day').hour(15), index))
    if (index >= 45 && index < 48) notices.push(noticeOf(samples, section, '9', opening, index))
    const bidAwardAmt = winner && Math.round((section.bidBudget ?? 900) * 93.6) / 100
    if (winner) notices.push(noticeOf(samples, { ...section, bidAwardAmt }, '11', opening.add(6, 'day').hour(16), index, winner.companyName))
    samples.store.sections.put({
      ...section, notices, winnerEntId: winner?.entId, bidAwardAmt,
      takenDown: index === 27 || index === 69 || undefined,
    })
  }
}

/** Notices in any number, for measuring: each of a section of its own, spread over two years. */
export function manyNotices(samples: Samples, count: number) {
  const now = dayjs(samples.clock.now())
  for (let index = 0; index < count; index++) {
    const published = now.subtract(index * 97 % 1_000_000, 'minute')
    const section = sectionAt(samples, index, { published, deadline: published.add(20, 'day'), opening: published.add(23, 'day') })
    samples.store.sections.put({ ...section, notices: [noticeOf(samples, section, '3', published, index)] })
  }
}

type Facts = Omit<TenderSection, 'notices'>

function sectionAt({ nextId }: Samples, index: number, { published, deadline, opening }: Dates): Facts {
  const [regionCode, city] = cities[index % cities.length]
  const { projType, levels, works } = projectClasses[index % projectClasses.length]
  const part = Math.floor(index / 300)
  const bidBudget = budgets[(index + Math.floor(index / 10)) % budgets.length]
  return {
    projSecId: nextId(),
    projName: `${city}市${works[Math.floor(index / 10) % works.length]}${part ? `（${part + 1}标段）` : ''}`,
    projCode: `E${regionCode}${published.format('YYYYMMDD')}${String(index % 1_000).padStart(3, '0')}`,
    ownerName: index % 7 < 4 ? `${ownerCities[index % 7]}${owners[index % 7]}` : `${city}${owners[index % owners.length]}`,
    ...contactOf(index),
    agencyName: `${cities[index % 5][1]}${agencies[index % agencies.length]}`,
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

/** Some name nobody, and one names two people with their numbers. */
function contactOf(index: number): Pick<TenderSection, 'ownerLinkName' | 'ownerLinkPhone'> {
  if (index % 11 === 5) return { ownerLinkName: '', ownerLinkPhone: '' }
  const name = people[index % people.length]
  const phone = `0591-8000${String(2_000 + index % 1_000)}`
  return { ownerLinkName: name, ownerLinkPhone: index === 11 ? `${phone}${name}，13800000311林工` : phone }
}

function noticeOf({ nextId, file }: Samples, section: Facts, noticeType: NoticeType, at: Dayjs, index: number, winner = ''): TenderNotice {
  const attached = noticeType === '3' && index % 4 !== 3
  return {
    noticeId: nextId(),
    noticeType,
    noticeTime: time(at),
    dataMtime: time(at),
    html: noticeText(section, noticeType, winner),
    hasSource: index % 6 !== 5,
    fileIds: attached ? [file('pdf', '招标文件'), ...index % 2 ? [file('xlsx', '工程量清单'), file('zip', '施工图纸')] : []] : [],
  }
}
