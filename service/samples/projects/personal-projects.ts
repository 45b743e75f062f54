/*
 * Plays out the personal projects of two accounts, one after the other, by moving the clock and
 * sending the requests each project's turn calls for. Every project is begun first, and then goes
 * through the steps in order until its turn says to stop. The clock is shared by all samples, so
 * it is reset after each account.
 */
import dayjs from 'dayjs'
import { range } from 'lodash-es'
import { sampleViewer, type SampleAccount } from '../people'
import type { Samples } from '../samples'
import { inOfficeHours } from '../times'
import { chooseData, finishBid } from './documents'
import { begin, byHand, type Source } from './sources'

/**
 * A turn names where a project ends up. Those from begun onwards, except deleted, have their bid
 * data chosen; written and archived ones also have finished documents.
 */
type Turn = 'collected' | 'untouched' | 'orphaned' | 'begun' | 'written' | 'archived' | 'stopped' | 'deleted'

const all = (sources: number[], turn: Turn) => sources.map((source): [Source, Turn] => [source, turn])

const projects: [SampleAccount, [Source, Turn][]][] = [
  ['alone', [
    [12, 'collected'], [14, 'collected'], [22, 'collected'], [byHand(['福州市林浦社区道路修缮工程', 420], 21, true), 'collected'],
    [16, 'untouched'], [18, 'untouched'], [20, 'begun'], [24, 'begun'], [26, 'written'],
    [35, 'untouched'], [36, 'begun'], [41, 'begun'],
    [46, 'archived'], [48, 'archived'], [50, 'stopped'], [52, 'deleted'],
  ]],
  ['creator', [
    [byHand(['杭州市仓前老街立面整治工程', 860], 23, true), 'collected'], ...all([11, 13, 15, 17, 19, 21, 113, 114, 115, 116, 117], 'collected'),
    ...all([23, 25, 130, 131], 'untouched'), [138, 'orphaned'], ...all([35, 36, 37, 132, 133, 134, 135], 'begun'), [28, 'written'], [30, 'written'],
    ...all(range(40, 45), 'written'), ...all(range(45, 51), 'begun'),
    ...all(range(51, 63), 'archived'), ...all(range(63, 69), 'deleted'), ...all(range(118, 124), 'deleted'), [136, 'stopped'], [137, 'stopped'],
  ]],
]

/** In the personal edition, each user works alone, with the records of their own data folders. */
export async function samplePersonalProjects(samples: Samples) {
  for (const [who, own] of projects) {
    await work(samples, who, own)
    samples.clock.set(undefined)
  }
}

async function work(samples: Samples, who: SampleAccount, own: [Source, Turn][]) {
  const { act, clock, store } = samples
  const viewer = sampleViewer(samples, who)
  // Reversed, so index 0 is the user's last folder in store order.
  const folders = store.dataFolders.filter(folder => folder.userId === viewer.userId).reverse()
  // Read once before any project moves the clock, so all dates in the loop are reckoned from the
  // same moment.
  const now = dayjs(clock.now())
  const paths = '/lh-bidctr/uws/pe/proj_bid_flow'
  const records = '/lh-bidctr/uws/pe/pe_enterprise_inf_mgr'

  for (const [index, [source, turn]] of own.entries()) {
    const { instId, begun } = await begin(samples, now, source, viewer, '/pe')
    // Days count from the project's beginning, not from its previous step.
    const after = (days: number) => clock.set(inOfficeHours(begun.add(days, 'day'), now).valueOf())
    if (turn === 'collected') continue
    after(1)
    if (turn === 'deleted') {
      // Deletions are dated back from now by position in the list: index 15 is removed 17 days
      // ago, which spreads them over different days.
      clock.set(inOfficeHours(now.subtract(2 + index, 'day'), now).valueOf())
      await act(`${paths}/inst_start/collect/remove`, { instId: [instId] }, viewer)
      continue
    }
    if (turn === 'orphaned') {
      // A project whose data folder was deleted.
      await act(`${records}/add_enterprise_alias`, { enterpriseAlias: '南昌洪崖消防工程有限公司' }, viewer)
      // The folder just added is the last in the table, which is how its id is found. It must be
      // assigned to the project before it is deleted, or the project would never have pointed to
      // it.
      const { entId } = store.dataFolders.all().at(-1)!
      await act(`${paths}/inst_start/update/inst/ent`, { instId, entId }, viewer)
      await act(`${records}/delete_enterprise_alias`, { entId }, viewer)
      continue
    }
    const finished = turn === 'written' || turn === 'archived'
    // Finished bids share the first folder, so that later ones can be copied from the first one
    // made there. The others alternate between two folders by index, so the user needs at least
    // two.
    await act(`${paths}/inst_start/update/inst/ent`, { instId, entId: folders[finished ? 0 : index % 2].entId }, viewer)
    if (turn === 'untouched') continue
    after(2)
    // Finishing a bid also chooses its data, so just one of the two calls is needed.
    if (finished) await finishBid(samples, viewer, instId)
    else await chooseData(samples, viewer, instId)
    if (turn === 'stopped') {
      after(9)
      await act(`${paths}/inst_start/stop`, { instId }, viewer)
      continue
    }
    if (turn !== 'archived') continue
    // Archiving comes 30 days after the beginning, well after the bid was finished on day 2.
    after(30)
    await act(`${paths}/inst_start/archive`, { instId }, viewer)
  }
}
