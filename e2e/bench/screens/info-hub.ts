/*
 * Lists the resource and headline screens. Those with a `list` are filled with 100 rows by
 * repeating the service's own reply; the detail pages instead take a record's id from the store,
 * looked up when the address is built.
 */
import type { Service } from '@/service/service'
import type { Screen } from '../screens'

/**
 * Returns a function, because the store exists only once a client is open. Without a product of
 * that type under root 1000, reading `prodId` throws and the run stops.
 */
const courseOf = (prodType: number) => ({ store }: Service) =>
  `prodId=${store.products.find(product => product.rootId === 1000 && product.prodType === prodType)!.prodId}`

/**
 * Spread first in the entries below, so a key written after it wins, as `ready` does for the home
 * page. With 8 products in a reply, row 8 repeats the first one under `prodId` 8.
 */
const cards = { ready: '.product-card', field: '.lh-scroll-page input', rows: 100 }

export const screens: Screen[] = [
  { address: '/resource/home/index', ...cards, ready: '.resource-wall .product-card', list: '/lh-comp/uws/mdrs/prod/list' },
  { address: '/resource/search/index', ...cards, list: '/lh-comp/uws/mdrs/prod/list' },
  { address: '/resource/knowledge-classroom/index', ...cards, list: '/lh-comp/uws/mdrs/prod/list' },
  { address: '/resource/purchase-records/index', ...cards, list: '/lh-comp/uws/mdrs/prod/order/list' },
  { address: '/headlines/index', ready: '.news-item', field: '.search-panel input' },
  { address: '/headlines/search', ready: '.news-item', field: '.search-panel input', list: '/lh-comp/pws/news/search/do_get_news_info_by_es', rows: 100 },
  { address: '/footprint', query: () => 'type=resource', ready: '.product-card', list: '/lh-comp/uws/mdrs/prod/list/browse', rows: 100 },
  { address: '/resource/export/index', ready: '.resource-export-card', list: '/lh-comp/pws/mdrs/paid/file/list', rows: 100 },
  { address: '/headlines/detail', query: ({ store }) => `id=${store.headlines.all()[0]!.infoId}`, ready: 'article p' },
  { address: '/resource/resource-details/index', query: ({ store }) => `prodId=${store.products.find(({ rootId }) => rootId === 2000)!.prodId}`, ready: 'article h1:not(:empty)' },
  { address: '/resource/architecture-courses/video', query: courseOf(2), ready: 'video' },
  { address: '/resource/architecture-courses/article', query: courseOf(1), ready: '.html-content p' },
]
