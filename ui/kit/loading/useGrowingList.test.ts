/*
 * Checks `useGrowingList` against a small service in memory whose rows and reply code the tests
 * change between two loads. Besides the rows on show, they compare the page numbers that were
 * asked for, since a needless or skipped request would often leave the rows looking right.
 */
import { expect, it, vi } from 'vitest'
import { useGrowingList } from './useGrowingList'

/** A service that holds `all`, and can be told to refuse. */
function setUp(count: number) {
  // Ids run from 1 to `count`. A `code` other than 0 makes the list treat the reply as a failure.
  const service = { all: Array.from({ length: count }, (_, at) => ({ id: at + 1 })), code: 0, asked: [] as number[] }
  const list = useGrowingList({
    request: async (pageNum) => {
      service.asked.push(pageNum)
      // Page 2 is the slice from 5 to 10. The total is sent as text, which the list has to turn
      // into a number.
      return { code: service.code, message: '', data: { list: service.all.slice(pageNum * 5 - 5, pageNum * 5), total: String(service.all.length) } }
    },
    id: 'id',
    pageSize: 5,
  })
  return { service, list, shown: () => list.rows.map(row => row.id) }
}

it('misses no row and repeats none when rows leave the service\'s list or come to it', async () => {
  const { service, list, shown } = setUp(12)
  await list.load()
  // Rows 1 and 2 leave the service but stay on show. The two shifts lower the count of read rows
  // from 5 to 3, so page 1 is asked for again: it holds 3 to 7, of which 6 and 7 are new.
  service.all.splice(0, 2)
  list.shift(-1)
  list.shift(-1)
  await list.load()
  expect(shown()).toEqual([1, 2, 3, 4, 5, 6, 7])
  // The new entry moves the others down by one, so page 2 begins with the known row 7. Entry 13
  // itself isn't shown, as it came on top of pages already read.
  service.all.unshift({ id: 13 })
  await list.load()
  await list.load()
  expect(shown()).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12])
})

it('goes on by itself after an answer, but after a refusal only when its user asks for the page again', async () => {
  const { service, list } = setUp(12)
  await list.load()
  service.code = 2001
  expect(await list.load()).toBe(false)
  list.next(false)
  expect([list.state, list.rows.length, service.asked]).toEqual(['failed', 5, [1, 2]])
  service.code = 0
  // `next` returns nothing to wait for, hence the polling.
  list.next(true)
  await expect.poll(() => list.state).toBe('more')
  expect(service.asked).toEqual([1, 2, 2])
  // Page 3 is now empty, which ends the list.
  service.all.length = 10
  await list.load()
  expect(list.state).toBe('finished')
})

it('asks for one page more when new entries on top have filled the next one with known rows', async () => {
  const { service, list, shown } = setUp(12)
  await list.load()
  // Page 2 now holds just the known rows 1 to 5, so `load` goes on to page 3 by itself.
  service.all.unshift(...[13, 14, 15, 16, 17].map(id => ({ id })))
  await list.load()
  expect([shown(), service.asked, list.state]).toEqual([[1, 2, 3, 4, 5, 6, 7, 8, 9, 10], [1, 2, 3], 'more'])
  // Page 4 is empty. That ends the list with 10 rows on show out of 15, instead of asking on
  // without end.
  service.all.length = 15
  await list.load()
  expect([service.asked, list.state], 'the end, though not all was seen').toEqual([[1, 2, 3, 4], 'finished'])
})

it('brings all rows read so far up to date in one go when its user comes back, if the first page has changed', async () => {
  const { service, list, shown } = setUp(12)
  // Nothing has been loaded yet, so this refresh is a plain start.
  await list.refresh()
  await list.load()
  await list.refresh()
  expect(service.asked).toEqual([1, 2, 1])

  // One entry comes and one goes: the total stays 12, and only comparing the first page's rows
  // shows the change.
  service.all.unshift({ id: 13 })
  service.all.splice(3, 1)
  // Does nothing, since two pages have been read.
  await list.refreshStart()
  service.code = 2001
  expect(await list.refresh()).toBe(false)
  expect([shown(), list.state]).toEqual([[1, 2, 3, 4, 5, 6, 7, 8, 9, 10], 'more'])
  service.code = 0
  await list.refresh()
  expect(shown()).toEqual([13, 1, 2, 4, 5, 6, 7, 8, 9, 10])
  await list.load()
  expect([shown().slice(10), list.state]).toEqual([[11, 12], 'finished'])
})

it('ends with an answer that holds no list', async () => {
  // A missing list counts as empty and a missing total as 0.
  const list = useGrowingList<{ id: number }>({ request: async () => ({ code: 0, message: '', data: {} }), id: 'id' })
  expect(await list.load()).toBe(true)
  expect(list).toMatchObject({ state: 'finished', rows: [], total: 0 })
})

it('repeats the first page\'s question until a restart, and restarts once for several changes in a row', async () => {
  vi.useFakeTimers()
  let word = '学校'
  const asked: string[] = []
  const list = useGrowingList({
    question: () => word,
    request: async (pageNum, question) => {
      asked.push(`${question}${pageNum}`)
      return { code: 0, message: '', data: { list: [{ id: pageNum }], total: 9 } }
    },
    id: row => row.id,
    pageSize: 1,
  })
  await list.load()
  word = '医院'
  // Still sends the old word, so that both pages belong to one search.
  await list.load()
  const restarts = [list.restart(500), list.restart(500)]
  // The state is "loading" during the pause, so this sends nothing.
  list.next(true)
  await vi.advanceTimersByTimeAsync(500)
  // The second restart overtakes the first, which therefore returns `false`.
  expect(await Promise.all(restarts)).toEqual([false, true])
  expect(asked).toEqual(['学校1', '学校2', '医院1'])
  vi.useRealTimers()
})
