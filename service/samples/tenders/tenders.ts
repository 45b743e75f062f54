import { footprints, follows, stars } from '../../platform/marks'
import { leading } from '../../tenders/sections'
import { sampleViewer, type SampleAccount } from '../people'
import type { Samples } from '../samples'
import { centreCode, sampleCentres, sampleEnterprises } from './market'
import { sampleSections } from './sections'
import { cities } from './units'

export function sampleTenders(samples: Samples) {
  sampleCentres(samples)
  // The last four only put projects out to tender.
  sampleSections(samples, sampleEnterprises(samples).slice(0, -4))
  sampleMarks(samples, 'creator', 12)
  for (const who of ['specialist', 'alone'] as const) sampleMarks(samples, who, 4)
  sampleRobot(samples)
}

/** Gives an account `count` stars and footprints on notices of each kind, one of them on a notice that was taken down since. */
function sampleMarks(samples: Samples, who: SampleAccount, count: number) {
  const { store, clock } = samples
  const caller = { ...samples, viewer: sampleViewer(samples, who) }
  const now = clock.text()
  const all = store.sections.all().flatMap(section => leading(section, now) ?? [])
  for (const wanted of [1, 5]) {
    const ofKind = all.filter(({ kind }) => kind === wanted).map(({ section }) => section)
    const takenDown = ofKind.filter(section => section.takenDown).slice(0, 1)
    for (const { projSecId } of [...takenDown, ...ofKind.slice(2, 1 + count)]) stars.add(caller, 'section', projSecId)
    for (const { projSecId } of ofKind.slice(4, 4 + count)) footprints.add(caller, 'section', projSecId)
  }
  for (const { entId } of store.marketEnterprises.all().slice(0, count)) follows.add(caller, 'enterprise', entId)
  for (const [regionCode] of cities.slice(0, count)) follows.add(caller, 'centre', centreCode(regionCode))
}

/** The company's creator lets a robot collect notices; nobody else has set one up. */
function sampleRobot(samples: Samples) {
  samples.store.robots.put({
    userId: sampleViewer(samples, 'creator').userId,
    configured: true,
    pausedAt: samples.clock.text(),
    rule: {
      cfgName: '市政与房建收标方案', projCityList: [], projCenterList: [], companyQualifTypeList: [], qualifTypeFlag: 1,
      projKeywordsList: ['工程', '改造'], searchScope: 2, ifLike: 1, bidFlowStepStatus: [1, 5], projTypeList: [],
      ifStop: 2, pushTimeList: ['9:00', '15:00'], phonePushFlag: 1, emailPushFlag: 2,
    },
  })
}
