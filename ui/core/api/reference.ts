import type { DictCode } from '@/contract/platform/reference'
import { post } from '../request/post'

export const obtainRegionalInfo = post('/lh-comp/uws/geomap/region_tree_inf/do_subnode_tree_list_get')

const dictionaries = post('/lh-comp/pws/dict/dict_tree_data_inf/do_node_tree_map_get')
export const getDictByCode = (codes: DictCode | string | (DictCode | string)[]) => dictionaries({ bsiTypeList: [codes].flat() })
