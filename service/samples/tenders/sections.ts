import dayjs, { type Dayjs } from 'dayjs'
import { times } from 'lodash-es'
import type { NoticeType } from '@/contract/tenders/notices'
import { levelKind, levelName } from '../../tenders/qualifications'
import type { TenderNotice, TenderSection } from '../../tenders/records'
import type { Samples } from '../samples'
import { centreCode, cities } from './market'
import { noticeText } from './notice-text'
import { projectClasses } from './projects'

const time = (at: Dayjs) => at.format('YYYY-MM-DD HH:mm:ss')

const owners = ['云汀城建发展有限公司', '澄湖产业投资有限公司', '紫樾教育投资有限公司', '鹏湾水务建设有限公司', '知行城市更新有限公司', '朗润交通投资有限公司']
const ownerCities = ['福州', '杭州', '南京', '深圳']
const agencies = ['中衡招标咨询有限公司', '信达诚工程管理有限公司', '恒正项目管理有限公司']
const people = ['陈工', '林工', '王工', '黄工', '郑工', '许工', '何工']

interface Course {
  published: Dayjs
  /** End of registration. */
  deadline: Dayjs
  opening: Dayjs
  awarded?: boolean
}

function courses(now: Dayjs): Course[] {
  const today = now.startOf('day')
  const at = (days: number, hour: number, minute = 0) => today.add(days, 'day').hour(hour).minute(minute)
  const openFor = (days: number, published: Dayjs): Course => ({
    published, deadline: published.startOf('day').add(days, 'day').hour(17), opening: published.startOf('day').add(days + 3, 'day').hour(9).minute(30),
  })
  // Some time between this time tomorrow and its midnight.
  const tomorrow = (part: number) => now.add(1, 'day').add(today.add(1, 'day').diff(now) * part, 'millisecond')
  const openings = [now.add(3, 'hour'), now.add(9, 'hour'), now.add(20, 'hour'), tomorrow(0.3), tomorrow(0.6), ...times(5, index => at(-1 - index, 9))]
  return [
    ...times(5, index => openFor(18 + index, dayjs(Math.max(today.valueOf(), now.subtract(7 + index * 23, 'minute').valueOf())))),
    ...times(5, index => openFor(25 + index, at(-1, 13 + index))),
    ...times(19, index => openFor(55 + index, at(-2 - index * 2, 9, 10 + index))),
    // Registration ends on each of the next five days, and once within the hour.
    ...times(5, index => ({ published: at(-29 - index, 10), deadline: now.add(index + 1, 'day').subtract(90, 'minute'), opening: now.add(index + 5, 'day') })),
    { published: at(-24, 11), deadline: now.add(30, 'minute'), opening: now.add(3, 'day') },
    // It has ended: three open within 24 hours, two tomorrow, and five have opened.
    ...openings.map((opening, index) => ({ published: at(-37 - index, 9), deadline: at(-2 - index, 17), opening })),
    ...times(25, index => ({ ...openFor(22, at(-60 - index * 10, 9)), awarded: true })),
    // To come, one a day.
    ...times(30, index => openFor(20, at(1 + index, 9))),
  ]
}

/** A hundred sections, whose order other samples rely on. One of them has every kind of notice. */
export function sampleSections(samples: Samples, winners: { entId: number, companyName: string }[]) {
  for (const [index, course] of courses(dayjs(samples.clock.now())).entries()) {
    const { published, opening, awarded } = course
    const section = sectionOf(samples, index, course)
    const notices = [noticeOf(samples, section, '3', published, index)]
    if ((index >= 10 && index < 24) || index === 45) notices.push(noticeOf(samples, section, '5', published.add(1, 'day').hour(15), index))
    if (index >= 45 && index < 48) notices.push(noticeOf(samples, section, '9', opening, index))
    const takenDown = index === 27 || index === 69 || undefined
    if (awarded) {
      // The first three enterprises win more than half.
      const { entId: winnerEntId, companyName } = winners[index % 2 ? index % 3 : index % winners.length]
      const won = { ...section, winnerEntId, bidAwardAmt: Math.round((section.bidBudget ?? 900) * 93.6) / 100 }
      notices.push(noticeOf(samples, won, '11', opening.add(6, 'day').hour(16), index, companyName))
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
  const [work, budget] = works[Math.floor(index / 10) % works.length]
  // Some keep it to themselves.
  const bidBudget = index % 9 === 6 ? undefined : budget
  return {
    projSecId: nextId(),
    projName: `${city}市${work}`,
    projCode: `E${regionCode}${published.format('YYYYMMDD')}${String(index).padStart(3, '0')}`,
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
  const phone = `0591-8000${2_000 + index}`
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
