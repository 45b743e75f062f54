import dayjs from 'dayjs'
import { sampleViewer } from '../people'
import type { Samples } from '../samples'
import { begin, byHand, type Source } from './sources'

type Turn = 'collected' | 'untouched' | 'begun' | 'written' | 'archived' | 'stopped' | 'deleted'

const projects: [Source, Turn][] = [
  [12, 'collected'], [14, 'collected'], [22, 'collected'], [byHand('福州市林浦社区道路修缮工程', 21, true), 'collected'],
  [16, 'untouched'], [18, 'untouched'], [20, 'begun'], [24, 'begun'], [26, 'written'],
  [35, 'untouched'], [36, 'begun'], [41, 'begun'],
  [46, 'archived'], [48, 'archived'], [50, 'stopped'], [52, 'deleted'],
]

/** The user without a company works on projects alone, with the records of the data folders. */
export async function samplePersonalProjects(samples: Samples) {
  const { act, clock, store } = samples
  const viewer = sampleViewer(samples, 'alone')
  const folders = store.dataFolders.filter(folder => folder.userId === viewer.userId).reverse()
  const now = dayjs(clock.now())
  const paths = '/lh-bidctr/uws/pe/proj_bid_flow'

  for (const [index, [source, turn]] of projects.entries()) {
    const { instId, begun } = await begin(samples, now, source, viewer, '/pe')
    if (turn === 'collected') continue
    clock.set(begun.add(1, 'day').valueOf())
    if (turn === 'deleted') {
      clock.set(now.subtract(9, 'day').valueOf())
      await act(`${paths}/inst_start/collect/remove`, { instId: [instId] }, viewer)
      continue
    }
    await act(`${paths}/inst_start/update/inst/ent`, { instId, entId: folders[index % 2].entId }, viewer)
    if (turn === 'untouched') continue
    clock.set(begun.add(2, 'day').valueOf())
    const { docSplitList: [first] } = await act(`${paths}/inst_mgr/doc_build/step_dtl`, { instId }, viewer)
    await act(`${paths}/inst_mgr/doc_build/doc_split_status_change`, { instId, splitId: first.id, docStatus: 1 }, viewer)
    if (turn === 'begun') continue
    if (turn === 'stopped') {
      clock.set(now.subtract(40, 'day').valueOf())
      await act(`${paths}/inst_start/stop`, { instId }, viewer)
      continue
    }
    await act(`${paths}/inst_mgr/doc_build/doc_build_finish`, { instId }, viewer)
    if (turn !== 'archived') continue
    clock.set(begun.add(30, 'day').valueOf())
    await act(`${paths}/inst_start/archive`, { instId }, viewer)
  }
}
