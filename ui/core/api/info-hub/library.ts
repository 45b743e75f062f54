/*
 * Searches and opens the products of the library, and lists those that the user has starred,
 * viewed or bought. Starring, unstarring and clearing the favourites of a type share one private
 * request.
 */
import type { Id } from '@/contract/envelope'
import type { ResourceRoot } from '@/contract/platform/resources'
import { post, postField } from '../../request/post'

export const getLibraryList = post('/lh-comp/uws/mdrs/prod/list')
export const getLibraryTabList = post('/lh-comp/uws/mdrs/type/list')
export const searchSuggestions = post('/lh-comp/uws/mdrs/prod/list/keyword')
export const getResourceInfo = postField('/lh-comp/uws/mdrs/prod/detail', 'prodId')
export const getResourceFileUrl = postField('/lh-comp/uws/mdrs/prod/resource/detail', 'resId')

/**
 * Takes either `prodIds` or a `typeId`. A single id is made a list first: 'a' becomes ['a'], while
 * ['a', 'b'] stays as it is, since `flat()` removes the outer array.
 */
const star = post('/lh-comp/uws/mdrs/prod/star')
/** `starStatus` 1 adds products to the user's collection, 0 removes them. A code of 1000 inside `data` is a refusal. */
export const resourceCollectionOperation = (products: Id | Id[], starStatus: 0 | 1) => star({ prodIds: [products].flat(), starStatus })
export const clearFavoritesByType = (typeId: ResourceRoot) => star({ starStatus: 0, typeId })

export const getCollectResourceList = post('/lh-comp/uws/mdrs/prod/list/star')
export const getFootprintResourceList = post('/lh-comp/uws/mdrs/prod/list/browse')
/**
 * Footprints have a path of their own for clearing, unlike favourites.
 */
export const claearResourceLibraryFootprint = postField('/lh-comp/uws/mdrs/prod/list/browse/del', 'typeId')
export const getPurchaseResourceList = post('/lh-comp/uws/mdrs/prod/order/list')

export const getQrcodePath = post('/lh-comp/admws/cmsctr/wxmini/code/do/wxmini/sumcode')
