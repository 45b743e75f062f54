/*
 * Serves the catalogue of resources: categories, product lists, details, and the caller's stars,
 * visits and orders. Lists of what is on offer start from offered, which leaves out withdrawn
 * products; the caller's own lists start from marks or purchases and keep them. Opening a
 * product's detail also writes, as it raises the popularity and leaves the footprint that the
 * browse list reads later. Products are put into their final form by showProduct, after filtering
 * and sorting.
 */
import type { ResourceCategory, ResourceServices } from '@/contract/platform/resources'
import { found } from '../../engine/answers'
import type { Stored } from '../../engine/database'
import type { Handlers, SignedIn } from '../../engine/gateway'
import { contains, equals, newestFirst, page } from '../../engine/lists'
import { id, ids, number, required } from '../../engine/read'
import type { Service } from '../../service'
import { footprints, stars } from '../marks'
import type { CategoryRecord, ProductRecord } from './records'
import { showProduct, showResource } from './show'

export const resources: Handlers<keyof ResourceServices> = {
  '/lh-comp/uws/mdrs/type/list': ({ request, store }) => {
    const root = found(store.resourceTypes.get(request.typeId))
    const tree = treeOf(store, root)
    // As a tree, the answer is a page with one row, however many categories it holds. The flat
    // form is paged category by category.
    return page(request.structureType === 'tree' ? [tree] : flat(tree), request)
  },

  '/lh-comp/uws/mdrs/prod/list': (call) => {
    const { request } = call
    // Both ways of choosing add up: a list of 3 and 5 with a typeId of 9 gives three wanted ids.
    // Without a typeId, the empty array adds nothing.
    const wanted = ids(request.typeIdList).concat(id(request.typeId) || [])
    // A wanted category also lets through what lies anywhere below it, because lineOf gives the
    // product's category and all its ancestors. A product in 12, below 4, below 1, is found by 12,
    // 4 or 1. The wanted ids are text, hence the String.
    const rows = offered(call.store, request.prodName)
      .filter(product => !wanted.length || lineOf(call.store, product.categoryId).some(typeId => wanted.includes(String(typeId))))
    return page(rows, request, row => showProduct(call, row))
  },

  '/lh-comp/uws/mdrs/prod/list/keyword': ({ request, store }) => ({
    list: offered(store, request.prodName).slice(0, 10).map(({ prodName, rootId }) => ({ prodName, typeId: rootId })),
  }),

  '/lh-comp/uws/mdrs/prod/detail': (call) => {
    const { store } = call
    // Looking the product up comes first, so that an unknown id leaves neither a footprint nor a
    // count.
    const { prodId, prodPopularity } = found(store.products.get(call.request.prodId))
    footprints.add(call, 'product', prodId)
    // patch returns the changed row, so the answer already counts this view.
    return showProduct(call, store.products.patch(prodId, { prodPopularity: prodPopularity + 1 }))
  },

  '/lh-comp/uws/mdrs/prod/resource/detail': (call) => {
    const { store, files } = call
    const { resId, resPopularity } = found(store.resources.get(call.request.resId))
    // A resource has a popularity of its own; the product's is not touched here.
    const resource = store.resources.patch(resId, { resPopularity: resPopularity + 1 })
    return {
      ...showResource(call, resource),
      url: files.show(resource.fileId)?.url ?? '',
      richText: resource.richText,
      createTime: resource.createTime,
      mdrsProdVo: { prodId: resource.prodId, ifStar: stars.has(call, 'product', resource.prodId) },
    }
  },

  '/lh-comp/uws/mdrs/prod/star': (call) => {
    const { request, store } = call
    // Any status but 1 takes stars away.
    if (number(request.starStatus) !== 1) {
      const typeId = id(request.typeId)
      // With a typeId, all starred products below that root lose their star and prodIds is
      // ignored. Without one, only the listed products do.
      const unstarred = typeId ? markedProducts(call, stars, typeId).map(({ prodId }) => prodId) : ids(request.prodIds)
      for (const prodId of unstarred) stars.remove(call, 'product', prodId)
      return { code: 0, message: '' }
    }
    // All ids are looked up before the first star is set, so an unknown one does not leave the
    // request half done.
    const added = ids(request.prodIds).map(prodId => found(store.products.get(prodId)).prodId)
      .filter(prodId => !stars.has(call, 'product', prodId))
    // Reached only when nothing is left to star, which includes an empty list. Of two products
    // with one already starred, the other is added and the answer is 0.
    if (!added.length) return { code: 1000, message: '该资源已收藏，请勿重复收藏' }
    for (const prodId of added) stars.add(call, 'product', prodId)
    return { code: 0, message: '' }
  },

  '/lh-comp/uws/mdrs/prod/list/star': call =>
    page(markedProducts(call, stars, call.request.typeId), call.request, row => showProduct(call, row)),

  '/lh-comp/uws/mdrs/prod/list/browse': call =>
    page(markedProducts(call, footprints, call.request.typeId), call.request, row => showProduct(call, row)),

  '/lh-comp/uws/mdrs/prod/list/browse/del': (call) => {
    // A call without a typeId ends at required, before any visit is removed. The products are
    // collected in full before the loop starts, so removing does not disturb the reading.
    for (const { prodId } of markedProducts(call, footprints, required(call.request.typeId, '类型'))) footprints.remove(call, 'product', prodId)
  },

  '/lh-comp/uws/mdrs/prod/order/list': (call) => {
    const { request, store, viewer } = call
    // Purchases are sorted, not products, so a product bought twice appears twice, each time with
    // its own order time.
    const bought = newestFirst(store.purchases.filter(purchase => purchase.userId === viewer.userId), purchase => purchase.orderCreateTime)
      .flatMap(({ prodId, orderCreateTime }) => {
        const product = store.products.get(prodId)
        // A purchase whose product is gone from the table is left out, but a withdrawn product
        // stays.
        return product && equals(product.rootId, request.typeId) && contains(product.prodName, request.prodName) ? { product, orderCreateTime } : []
      })
    return page(bought, request, ({ product, orderCreateTime }) => ({ ...showProduct(call, product), orderCreateTime }))
  },
}

/** Products on offer with the text in their name, newest first. */
function offered(store: Service['store'], prodName: unknown): Stored<ProductRecord>[] {
  // Age goes by createTime, not by prodPublishTime.
  return newestFirst(store.products.filter(product => !product.withdrawn && contains(product.prodName, prodName)), product => product.createTime)
}

/** The caller's starred or visited products below a root category, withdrawn ones too. */
function markedProducts(call: SignedIn, marks: typeof stars, typeId: unknown): Stored<ProductRecord>[] {
  // Works for stars and footprints alike, as both offer the same methods. The order of the marks
  // is kept, and marks on products that no longer exist drop out.
  return marks.items(call, 'product')
    .flatMap(prodId => call.store.products.get(prodId) ?? [])
    .filter(product => equals(product.rootId, typeId))
}

/** The category and all above it. */
function lineOf(store: Service['store'], typeId: number | undefined): number[] {
  // Climbs until no category is found, which happens above a root, as it has no parentId. An
  // unknown id gives an empty line and so matches no wanted category. The parents must not form a
  // circle, or this would not end.
  const category = store.resourceTypes.get(typeId)
  return category ? [category.typeId, ...lineOf(store, category.parentId)] : []
}

function treeOf(store: Service['store'], { typeId, typeName, nodeLevel }: Stored<CategoryRecord>): ResourceCategory {
  // Each category searches the whole table for its children and builds them in the same way, down
  // to the leaves.
  const child = store.resourceTypes.filter(category => category.parentId === typeId).map(category => treeOf(store, category))
  // For a leaf the length is 0, and spreading 0 adds nothing, so child is absent and not an empty
  // list.
  return { typeId, typeName, nodeLevel, ...child.length && { child } }
}

/**
 * Puts a parent before its children and finishes one branch before the next: 1 with children 2 and
 * 3, where 2 holds 4, gives 1, 2, 4, 3. The rows lose their child field, so no branch is sent
 * twice.
 */
function flat({ child = [], ...category }: ResourceCategory): ResourceCategory[] {
  return [category, ...child.flatMap(flat)]
}
