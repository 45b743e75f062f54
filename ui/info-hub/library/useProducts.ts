import type { Paging } from '@/contract/envelope'
import type { ProductQuery } from '@/contract/platform/resources'
import { getLibraryList } from '@/ui/core/api/info-hub/library'
import { useGrowingList } from '@/ui/kit/loading/useGrowingList'

const PAGE_SIZE = 20

type Question = Omit<ProductQuery, keyof Paging>

/** Products of the resource library that grow page by page. */
export const useProducts = (question: () => Question) => useGrowingList({
  request: (pageNum, asked) => getLibraryList({ pageNum, pageSize: PAGE_SIZE, pageNeedCount: true, ...asked }),
  question,
  id: 'prodId',
  pageSize: PAGE_SIZE,
})
