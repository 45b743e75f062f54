/*
 * Serves the tree of regions and the dictionaries. Both are built when their modules load, so the
 * handlers need nothing but the request.
 */
import type { ReferenceServices } from '@/contract/platform/reference'
import type { Handlers } from '../../engine/gateway'
import { ids, number } from '../../engine/read'
import { dictionary } from './dictionaries'
import { regionTree } from './regions'

export const reference: Handlers<keyof ReferenceServices> = {
  '/lh-comp/uws/geomap/region_tree_inf/do_subnode_tree_list_get': ({ request }) => regionTree(number(request.maxLevel) ?? 3),

  '/lh-comp/pws/dict/dict_tree_data_inf/do_node_tree_map_get': ({ request }) =>
    Object.fromEntries(ids(request.bsiTypeList).flatMap((code) => {
      // An unknown code adds no entry, so the answer may have fewer keys than were asked for.
      const root = dictionary(code)
      return root ? [[code, root]] : []
    })),
}
