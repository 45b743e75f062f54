/*
 * Declares the rows for resource products, their categories and contents, purchases, and export
 * files with their download tokens. Products and exports pick their descriptive fields from the
 * contract, and these go to the client unchanged. Fields such as categoryId, cover and withdrawn
 * are translated by show.ts or exports.ts first.
 */
import type { DateTime, Day } from '@/contract/envelope'
import type { ExportFile, ExportFileType } from '@/contract/platform/exports'
import type { ResourceProduct, ResourceRoot } from '@/contract/platform/resources'

export interface CategoryRecord {
  typeId: number
  /** Absent on a root. */
  parentId?: number
  typeName: string
  nodeLevel: number
}

type DescribedProduct = Pick<ResourceProduct,
  'prodName' | 'prodTitle' | 'prodType' | 'tagName' | 'priceType' | 'prodEnergy' | 'prodPrice' | 'prodPopularity' | 'prodPreviewText'
  | 'detailRich' | 'prodAnalyseName' | 'contributorName' | 'docPage' | 'disclaimerFlag' | 'prodPublishTime' | 'createTime'>

export interface ProductRecord extends DescribedProduct {
  prodId: number
  /**
   * Stored beside categoryId, so that stars, visits and orders can be filtered by root without
   * climbing the tree.
   */
  rootId: ResourceRoot
  categoryId: number
  cover?: number
  previews: number[]
  /**
   * Takes the product out of the lists on offer, while stars, visits and orders still show it.
   */
  withdrawn: boolean
}

export interface ResourceRecord {
  resId: number
  prodId: number
  resName: string
  /**
   * May be absent, which is why the answers fall back to an empty address and suffix.
   */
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

type DescribedExport = Pick<ExportFile,
  'resName' | 'downloadCount' | 'snsId' | 'optTime' | 'contributorName' | 'docPage' | 'prodPreviewText' | 'disclaimerFlag' | 'prodType'>

export interface ExportRecord extends DescribedExport {
  paidResId: number
  regionCode: string
  /** The month's first day. */
  month: Day
  type: ExportFileType
  fileId: number
  cover: number
  previews: number[]
}

/** A permission to download; once used, an entry of the download history. */
export interface DownloadRecord {
  /**
   * The table's key. The token itself is not stored.
   */
  tokenHash: string
  userId: number
  paidResId: number
  /**
   * In milliseconds, since it is compared with clock.now().
   */
  end: number
  firstUse?: DateTime
}
