/*
 * Turns stored products and resources into what the client gets. A product's answer depends on the
 * caller as well, since it tells whether that user has starred and bought it. showProduct uses
 * showResource for its contents, so both agree on how a resource looks.
 */
import { extname } from 'node:path'
import type { ProductResource, ResourceProduct } from '@/contract/platform/resources'
import type { Stored } from '../../engine/database'
import type { SignedIn } from '../../engine/gateway'
import { stars } from '../marks'
import type { ProductRecord, ResourceRecord } from './records'

export function showProduct(call: SignedIn, product: Stored<ProductRecord>): ResourceProduct {
  const { store, files, viewer } = call
  // These fields go out in another form: typeId is the root, while typeName names the product's
  // own category. Whatever else the row holds is sent as it is, so a new internal field has to be
  // named here.
  const { rootId, categoryId, cover, previews, withdrawn, ...described } = product
  // The list, the ids and the count all come from this one array, and its first resource gives the
  // product's suffix.
  const resources = store.resources.filter(resource => resource.prodId === product.prodId)
  return {
    ...described,
    typeId: rootId,
    typeName: store.resourceTypes.get(categoryId)?.typeName ?? '',
    prodPreviewJson: files.picture(cover),
    prodPreviewUrlArrayJson: previews.map(fileId => files.picture(fileId)),
    stepStatus: withdrawn ? 2 : 1,
    ifStar: stars.has(call, 'product', product.prodId),
    ifPermissions: store.purchases.find(purchase => purchase.userId === viewer.userId && purchase.prodId === product.prodId) !== undefined,
    resList: resources.map(resource => showResource(call, resource)),
    resIds: resources.map(({ resId }) => resId),
    resCount: resources.length,
    fileSuffixType: resources.length ? suffixOf(call, resources[0]) : '',
  }
}

export function showResource(call: SignedIn, resource: Stored<ResourceRecord>): ProductResource {
  // The fields are picked one by one, so richText and fileId stay out of lists.
  const { resId, resName, resPopularity, videoLength } = resource
  return { resId, resName, resPopularity, videoLength, fileSuffixType: suffixOf(call, resource) }
}

function suffixOf({ files }: SignedIn, { fileId }: Stored<ResourceRecord>): string {
  // "lesson.mp4" gives "mp4"; a resource without a file gives an empty text.
  return extname(files.get(fileId)?.fileName ?? '').slice(1)
}
