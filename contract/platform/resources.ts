import type { DateTime, Id, Listing, Nothing, Paged, Paging } from '../envelope'
import type { Picture } from '../files'
import type { StarReply } from './headlines'

/** 1000 courses, 2000 library, 3000 certification, 4000 reports, 5000 topics, 6000 knowledge. */
export type ResourceRoot = 1000 | 2000 | 3000 | 4000 | 5000 | 6000

export interface ResourceCategory {
  typeId: Id
  typeName: string
  /** 0 on the root. */
  nodeLevel: number
  /** Only where the request's `structureType` is "tree". */
  child?: ResourceCategory[]
}

/** A document, a report, a course or an article of the resource library. */
export interface ResourceProduct {
  prodId: Id
  prodName: string
  prodTitle: string
  /** 2 video course, 1 other, 0 text only. */
  prodType: number
  typeId: ResourceRoot
  /** Name of its category. */
  typeName: string
  /** "精品" marks a premium one. */
  tagName: string
  /** 1 free, 3 energy points, 4 cash. */
  priceType: number
  prodEnergy: number
  prodPrice: number
  prodPopularity: number
  prodPreviewJson: Picture
  prodPreviewUrlArrayJson: Picture[]
  /** HTML. */
  prodPreviewText: string
  /** HTML. */
  detailRich: string
  prodAnalyseName: string
  contributorName: string
  docPage: number
  disclaimerFlag: boolean
  prodPublishTime: DateTime
  createTime: DateTime
  /** 2 withdrawn, else 1. */
  stepStatus: 1 | 2
  ifStar: boolean
  /** Whether the caller has bought the product. */
  ifPermissions: boolean
  resList: ProductResource[]
  resIds: Id[]
  resCount: number
  /** Without a point, as all suffixes. */
  fileSuffixType: string
}

/** One file, video lesson or article chapter. */
export interface ProductResource {
  resId: Id
  resName: string
  resPopularity: number
  fileSuffixType: string
  /** In seconds. */
  videoLength: number
}

export interface ProductResourceDetail extends ProductResource {
  url: string
  /** HTML. */
  richText: string
  createTime: DateTime
  mdrsProdVo: Pick<ResourceProduct, 'prodId' | 'ifStar'>
}

export interface Purchase extends ResourceProduct {
  orderCreateTime: DateTime
}

export interface ProductQuery extends Paging {
  /** Categories or roots. */
  typeIdList?: Id[]
  typeId?: Id
  prodName?: string
}

/** `starStatus` 1 stars, 0 unstars: the products named, or all below the root `typeId`. */
export interface ProductStar {
  prodIds?: Id[]
  typeId?: ResourceRoot
  starStatus: 0 | 1
}

export interface ResourceServices {
  /** Flat with the root first; as a tree, the root alone with its `child`. */
  '/lh-comp/uws/mdrs/type/list': {
    request: Paging & { typeId: ResourceRoot, structureType?: 'tree' }
    reply: Listing<ResourceCategory>
  }
  '/lh-comp/uws/mdrs/prod/list': { request: ProductQuery, reply: Paged<ResourceProduct> }
  '/lh-comp/uws/mdrs/prod/list/keyword': {
    request: { prodName: string }
    reply: Listing<Pick<ResourceProduct, 'prodName' | 'typeId'>>
  }
  '/lh-comp/uws/mdrs/prod/detail': { request: { prodId: Id }, reply: ResourceProduct }
  '/lh-comp/uws/mdrs/prod/resource/detail': { request: { resId: Id }, reply: ProductResourceDetail }
  '/lh-comp/uws/mdrs/prod/star': { request: ProductStar, reply: StarReply }
  '/lh-comp/uws/mdrs/prod/list/star': { request: Paging & { typeId: ResourceRoot, flag?: 2 }, reply: Paged<ResourceProduct> }
  '/lh-comp/uws/mdrs/prod/list/browse': { request: Paging & { typeId: ResourceRoot, flag?: 1 }, reply: Paged<ResourceProduct> }
  '/lh-comp/uws/mdrs/prod/list/browse/del': { request: { typeId: ResourceRoot }, reply: Nothing }
  '/lh-comp/uws/mdrs/prod/order/list': {
    request: Paging & { typeId: ResourceRoot, prodName?: string }
    reply: Paged<Purchase>
  }
}
