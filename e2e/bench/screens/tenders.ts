/*
 * Describes the tender screens to measure. Three of them show a single record, so their `query`
 * reads its id from the store's first row when called.
 */
import type { Screen } from '../screens'

export const screens: Screen[] = [
  { address: '/national-bid/index', ready: '.bid-card', field: '.search-content input', list: '/lh-bidctr/pws/project/proj_sec_inf/do_proj_sec_notice_query_min' },
  { address: '/national-bid/collect-robot', ready: '.bid-card', opener: '.robot-status button', field: '.work-dialog input', list: '/lh-bidctr/pws/project/proj_sec_inf/do_proj_sec_query_min' },
  {
    address: '/national-bid/enterprise-detail',
    // The name is encoded because a character such as & would otherwise end its value in the query
    // string. With no enterprise in the store, the destructuring throws.
    query: ({ store }) => {
      const [{ entId, companyName }] = store.marketEnterprises.all()
      return `id=${entId}&name=${encodeURIComponent(companyName)}`
    },
    list: '/lh-comp/uws/ent/mohurd/search/build/company/detail/qualification/level',
  },
  {
    address: '/national-bid/center-detail',
    query: ({ store }) => `code=${store.centres.all()[0].centerCode}`,
    ready: '.bid-card',
    field: '.lh-search input',
    list: '/lh-bidctr/pws/project/proj_sec_inf/do_proj_sec_notice_query_min',
  },
  { address: '/national-bid/bid-detail', query: ({ store }) => `id=${store.sections.all()[0].projSecId}`, ready: '.announcement' },
]
