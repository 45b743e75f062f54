import type { Service } from '@/service/service'
import type { Screen } from '../screens'

const courseOf = (prodType: number) => ({ store }: Service) =>
  `prodId=${store.products.find(product => product.rootId === 1000 && product.prodType === prodType)!.prodId}`

export const screens: Screen[] = [
  { address: '/headlines/detail', query: ({ store }) => `id=${store.headlines.all()[0]!.infoId}`, ready: 'article p' },
  { address: '/resource/resource-details/index', query: ({ store }) => `prodId=${store.products.find(({ rootId }) => rootId === 2000)!.prodId}`, ready: 'article h1:not(:empty)' },
  { address: '/resource/architecture-courses/video', query: courseOf(2), ready: 'video' },
  { address: '/resource/architecture-courses/article', query: courseOf(1), ready: '.html-content p' },
]
