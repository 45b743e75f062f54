/*
 * Answers the lists of a user's own sections and changes the marks behind them. Stars and
 * footprints are two sets of marks of the same shape, so `marked` and `clearKind` take either one
 * as an argument. Marks hold only section ids; the notice that stands for a section is worked out
 * at each call from the current time.
 */
import type { NoticeServices } from '@/contract/tenders/notices'
import type { Viewer } from '../../accounts/tokens'
import type { Handlers, SignedIn } from '../../engine/gateway'
import { page, within } from '../../engine/lists'
import { flag, ids, number, text } from '../../engine/read'
import { footprints, stars } from '../../platform/marks'
import type { Service } from '../../service'
import { robotMatches } from '../robot/matches'
import { foundSection, leading, type Leading } from '../sections'
import { noticeRow } from './rows'

type Path = `/lh-bidctr/pws/project/proj_sec_inf/do_proj_sec_query_min` | `/lh-bidctr/uws/proj/extend/${'star' | 'browse'}`

/** What users star, have looked at, or let the robot collect: sections, each shown by its award or tender notice. */
export const ownNotices: Handlers<Path & keyof NoticeServices> = {
  '/lh-bidctr/pws/project/proj_sec_inf/do_proj_sec_query_min': (call) => {
    const { request } = call
    // The flags are tried in this order and the first one set wins, so a request with both
    // `ifStar` and `ifBrowse` lists the stars. With no flag set, the list is empty.
    const marks = flag(request.ifStar) ? stars : flag(request.ifBrowse) ? footprints : undefined
    const mine = marks ? marked(call, marks) : flag(request.ifMatchRule) ? robotMatches(call) : []
    // No kinds asked for means all kinds. They arrive as strings, so `kind` is converted before it
    // is compared.
    const kinds = ids(request.bidFlowStepStatusList)
    const rows = mine.filter(({ kind, notice }) => (!kinds.length || kinds.includes(String(kind)))
      && within(notice.noticeTime, request.bidInfPublishTimeStart, request.bidInfPublishTimeEnd))
    return page(rows, request, noticeRow(call), 10)
  },

  '/lh-bidctr/uws/proj/extend/star': (call) => {
    const { request } = call
    // Anything but 1 removes stars: first those of the ids sent, then those of all sections of the
    // kind sent.
    if (number(request.dataStatus) !== 1) {
      for (const projSecId of ids(request.projSecId)) stars.remove(call, 'section', projSecId)
      clearKind(call, stars, request.bidFlowStepStatus)
      return { code: 0, message: '' }
    }
    // All ids are resolved before the first star is set, so an unknown one refuses the request
    // with no star added.
    const sections = ids(request.projSecId).map(projSecId => foundSection(call, projSecId).projSecId)
    // Refused only if every section is starred already. With two ids, one of them starred, the
    // request goes through.
    if (sections.every(projSecId => stars.has(call, 'section', projSecId))) return { code: 1000, message: '该项目已收藏，请勿重复收藏' }
    for (const projSecId of sections) stars.add(call, 'section', projSecId)
    return { code: 0, message: '' }
  },

  '/lh-bidctr/uws/proj/extend/browse': call => clearKind(call, footprints, call.request.bidFlowStepStatus),
}

/** The caller's marked sections, newest mark first. */
function marked(call: Service & { viewer: Viewer | undefined }, marks: typeof stars): Leading[] {
  const now = call.clock.text()
  // A mark is skipped, not removed, when its section is gone or has no notice to show at this
  // time.
  return marks.items(call, 'section').flatMap((projSecId) => {
    const section = call.store.sections.get(projSecId)
    return (section && leading(section, now)) ?? []
  })
}

/**
 * `marked` returns a finished array, so taking marks away inside the loop does not disturb it.
 */
function clearKind(call: SignedIn, marks: typeof stars, wanted: unknown) {
  for (const { section, kind } of marked(call, marks)) if (String(kind) === text(wanted)) marks.remove(call, 'section', section.projSecId)
}
