import type { Paged, Paging, ResponseEnvelope } from '@/contract/envelope'
import type { ResourceProduct } from '@/contract/platform/resources'
import { atEachShowing, catchUp } from '@/ui/core/page'
import { useGrowingList, type GrowingRows } from '@/ui/kit/loading/useGrowingList'

const PAGE_SIZE = 20

/** Products of the resource library that grow page by page. To the user's `own`, another one may have come since the last look. */
export function useProducts<Question extends object, Row extends ResourceProduct>(
  request: (question: Question & Paging) => Promise<ResponseEnvelope<Paged<Row>>>, question: () => Question, own = false,
) {
  const list = useGrowingList<Row, Question>({
    request: (pageNum, asked) => request({ pageNum, pageSize: PAGE_SIZE, pageNeedCount: true, ...asked }),
    question,
    id: 'prodId',
    pageSize: PAGE_SIZE,
  })
  if (own) atEachShowing(() => void list.refresh())
  else catchUp(list.refreshStart)
  return list
}

/** Asks for another category or search, but not the first time: `GrowingList` does that itself, and after a quick failure it would be asked twice. */
export function askAnew(list: GrowingRows<ResourceProduct>): void {
  if (list.state !== 'more' || list.rows.length) void list.restart()
}
