import { footprints, follows, stars } from '../../platform/marks'
import { leading } from '../../tenders/sections'
import { sampleViewer, type SampleAccount } from '../people'
import type { Samples } from '../samples'
import { centreCode, cities, sampleCentres, sampleEnterprises } from './market'
import { sampleSections } from './sections'

export function sampleTenders(samples: Samples) {
  sampleCentres(samples)
  // The last four only put projects out to tender.
  sampleSections(samples, sampleEnterprises(samples).slice(0, -4))
  for (const who of ['creator', 'specialist', 'alone'] as const) sampleMarks(samples, who)
  sampleRobot(samples)
}

/** Four stars and four footprints of each kind, one of them taken down since. */
function sampleMarks(samples: Samples, who: SampleAccount) {
  const { store, clock } = samples
  const caller = { ...samples, viewer: sampleViewer(samples, who) }
  const now = clock.text()
  const all = store.sections.all().flatMap(section => leading(section, now) ?? [])
  for (const wanted of [1, 5]) {
    const ofKind = all.filter(({ kind }) => kind === wanted).map(({ section }) => section)
    const takenDown = ofKind.filter(section => section.takenDown).slice(0, 1)
    for (const { projSecId } of [...takenDown, ...ofKind.slice(2, 5)]) stars.add(caller, 'section', projSecId)
    for (const { projSecId } of ofKind.slice(4, 8)) footprints.add(caller, 'section', projSecId)
  }
  for (const { entId } of store.marketEnterprises.all().slice(0, 2)) follows.add(caller, 'enterprise', entId)
  follows.add(caller, 'centre', centreCode(cities[0][0]))
}

/** The company's creator lets a robot collect; nobody else has set one up. */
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
