/*
 * Gives the bidding companies their qualifications, certified people and credit scores. Companies
 * are ranked by the awards they have won, and the place in that ranking decides what each one
 * gets. Awards and enterprises must therefore be available before this runs. Dates count back from
 * the sample clock, and the other values follow from the place or the person's index.
 */
import dayjs from 'dayjs'
import { awards } from '../../tenders/sections'
import type { Samples } from '../samples'

const names = [
  '陈子衿', '林书白', '黄予宁', '张清和', '吴景澄', '王若川', '郑望北', '刘念初', '杨听澜', '蔡以恒', '许知微', '叶怀远', '苏明轩',
  '谢安歌', '江临风', '何书仪', '罗静姝', '宋承影', '方慕云', '潘致远', '余思衡', '魏明玥', '汪星野', '姚锦年', '任嘉言',
]

/** [category, value in the register, majors] */
const registrations: [string, string, string[]][] = [
  ['一级注册建造师', '/1/11/', ['建筑工程', '市政公用工程', '机电工程']],
  ['二级注册建造师', '/1/12/', ['建筑工程', '公路工程']],
  ['一级注册造价工程师', '/2/21/', ['土木建筑工程', '安装工程']],
  ['注册监理工程师', '/3/31/', ['房屋建筑工程', '市政公用工程']],
]

const posts: [string, string][] = [['施工员', '/9/91/'], ['质量员', '/9/92/'], ['安全员', '/9/93/'], ['资料员', '/9/94/']]

const qualifications: [string, string][] = [
  ['施工总承包', '建筑工程施工总承包壹级'], ['施工总承包', '市政公用工程施工总承包贰级'], ['专业承包', '建筑装修装饰工程专业承包壹级'],
  ['专业承包', '地基基础工程专业承包贰级'], ['专业承包', '消防设施工程专业承包贰级'], ['工程设计', '市政行业（道路工程）专业乙级'],
]

/** The company that wins most has rows everywhere; each of the others has a qualification and a person. */
export function sampleMarket(samples: Samples) {
  const { store, nextId, clock } = samples
  const today = dayjs(clock.now())
  // One entry for each award, with repeats kept, because `wins` counts how often a company occurs.
  const won = awards(samples).map(award => award.winnerEntId)
  const wins = (entId: number) => won.filter(winner => winner === entId).length
  const companies = store.marketEnterprises.all().sort((a, b) => wins(b.entId) - wins(a.entId)).slice(0, 22)

  const addPerson = (entId: number, kind: 'registrar' | 'manager', index: number) => {
    // Posts have no major, so the single empty string stands in for the list and the lookup by
    // remainder still works.
    const [category, categoryPath, majors] = kind === 'registrar' ? registrations[index % registrations.length] : [...posts[index % posts.length], ['']]
    // Each index is 41 days older than the one before, while a certificate lasts three years.
    // Index 21 is 1061 days old and still valid; index 22, at 1102 days, has run out.
    const issued = today.subtract(200 + index * 41, 'day')
    store.marketPersons.put({
      personId: nextId(), entId, kind, category, categoryPath,
      name: names[index % names.length],
      idCard: `3501**********${String(1000 + index * 37).slice(-4)}`,
      major: majors[index % majors.length],
      certificateNo: `闽${kind === 'registrar' ? 'Z' : 'G'}${issued.year()}${String(10_300 + index * 113)}`,
      dateOfIssue: issued.format('YYYY-MM-DD'),
      validityPeriod: issued.add(3, 'year').format('YYYY-MM-DD'),
    })
  }
  companies.forEach(({ entId }, place) => {
    const issued = today.subtract(400 + place * 23, 'day')
    // The leader at place 0 takes the whole list. Others start at `place % 4` and take two when
    // the place is odd, one when it is even: place 3 gets entries 3 and 4, place 4 only entry 0.
    qualifications.slice(place ? place % 4 : 0, place ? (place % 4) + 1 + (place % 2) : undefined).forEach(([type, name], index) => {
      store.marketQualifications.put({
        qualificationId: nextId(), entId,
        qualificationType: type, qualificationName: name,
        certificateNo: `D235${String(60_817 + place * 131 + index)}`,
        dateOfIssue: issued.format('YYYY-MM-DD'),
        validityPeriod: issued.add(5, 'year').format('YYYY-MM-DD'),
        issuingAuthority: '住房和城乡建设主管部门',
      })
    })
    // Starts at index 4, since the leader's registrars use 0 to 3. With 22 companies the last
    // index is 24, so no two registrars share one of the 25 names.
    if (place) addPerson(entId, 'registrar', place + 3)
  })

  // Needs at least one enterprise in the store; destructuring an empty list would throw.
  const [{ entId }] = companies
  for (let index = 0; index < 4; index += 1) addPerson(entId, 'registrar', index)
  // Twelve indexes go three times round the four posts. They overlap the registrars' indexes, so a
  // manager can have the same name and ID digits as a registrar elsewhere.
  for (let index = 0; index < 12; index += 1) addPerson(entId, 'manager', index + 8)
  // Three quarters of the current year, latest first: totals 96.4, 94.7 and 93.0 with ranks 12, 21
  // and 30. The housing rows below pair with them by position.
  const scores = [0, 1, 2].map(index => ({
    totalScore: 96.4 - index * 1.7, rank: 12 + index * 9, usualBehavior: 38.5 - index, quarter: `第${'三二一'[index]}季度`, years: String(today.year()),
  }))
  store.marketCredits.put({
    entId,
    housing: ['房屋建筑', '市政公用', '装饰装修'].map((type, index) => ({ ...scores[index], type, aa: 29.2 - index, bb: 28.7 - index * 0.5 })),
    landscaping: [{ ...scores[0], type: '园林绿化', contractPerformance: 28.4, engineeringQualityCredit: 29.1 }],
  })
}
