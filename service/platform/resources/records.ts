import type { DateTime } from '@/contract/envelope'
import type { ResourceProduct, ResourceRoot } from '@/contract/platform/resources'

export interface CategoryRecord {
  typeId: number
  /** Absent on a root. */
  parentId?: number
  typeName: string
  nodeLevel: number
}

type Described = Pick<ResourceProduct,
  'prodName' | 'prodTitle' | 'prodType' | 'tagName' | 'priceType' | 'prodEnergy' | 'prodPrice' | 'prodPopularity' | 'prodPreviewText'
  | 'detailRich' | 'prodAnalyseName' | 'contributorName' | 'docPage' | 'disclaimerFlag' | 'prodPublishTime' | 'createTime'>

export interface ProductRecord extends Described {
  prodId: number
  rootId: ResourceRoot
  categoryId: number
  cover?: number
  previews: number[]
  withdrawn: boolean
}

export interface ResourceRecord {
  resId: number
  prodId: number
  resName: string
  fileId?: number
  /** In seconds. */
  videoLength: number
  richText: string
  resPopularity: number
  createTime: DateTime
}

export interface PurchaseRecord {
  purchaseId: number
  userId: number
  prodId: number
  orderCreateTime: DateTime
}
