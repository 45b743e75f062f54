/*
 * Searches and opens news, marks it as a favourite, and lists or clears what the user has read or
 * starred.
 */
import type { Id } from '@/contract/envelope'
import type { HeadlineType } from '@/contract/platform/headlines'
import { post, postField } from '../../request/post'

export const getHeadlines = post('/lh-comp/pws/news/search/do_get_news_info_by_es')
/**
 * A fixed search: the first argument is settled here, with 8 entries to a page.
 */
export const getArchitecturalHotspots = () => getHeadlines({ sort: 2, pageSize: 8, typeId: 7, pageNeedCount: true })
export const obtainAssociativeWords = postField('/lh-comp/pws/news/search/do_get_news_info_by_es/keyword', 'infoTitle')

const detail = post('/lh-comp/pws/news/search/do_official_news_info_detail')
export const getHeadlinesDetail = (infoId: Id = '') => detail({ infoId })
/** A code of 1000 inside `data` is a refusal. */
export const collectionNews = post('/lh-comp/uws/news/search/do_news_info_star_and_share')

export const favoriteFootstepList = post('/lh-comp/uws/persctr/myfoot/do_get_head_line_page')
/**
 * One request clears both kinds: `flag` 1 stands for footprints, 2 for favourites, each within one
 * `typeId`.
 */
const clear = post('/lh-comp/uws/persctr/myfoot/do_batch_delete_foot_and_star_info')
export const clearHeadlineFootprints = (typeId: HeadlineType) => clear({ delStatus: 1, flag: 1, typeId })
export const clearFavoriteFootprints = (typeId: HeadlineType) => clear({ delStatus: 1, flag: 2, typeId })
