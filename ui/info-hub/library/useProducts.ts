import type { Paged, Paging, ResponseEnvelope } from '@/contract/envelope'
import type { ResourceProduct } from '@/contract/platform/resources'
import { atEachShowing, catchUp } from '@/ui/core/page'
import { useGrowingList, type GrowingRows } from '@/ui/kit/loading/useGrowingList'

const PAGE_SIZE = 20

/** A list of products that loads page by page. With `own`, these are the user's own, and load at each showing, since one may have been added. */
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

/** Loads another category or search, but not the first one: `GrowingList` does that itself, and after a quick failure it would be requested twice. */
export function askAnew(list: GrowingRows<ResourceProduct>): void {
  if (list.state !== 'more' || list.rows.length) void list.restart()
}
