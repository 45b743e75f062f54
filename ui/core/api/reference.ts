/*
 * Requests for lookup data: regions, dictionaries, certificate majors and hot searches. Two raw
 * requests stay private because their wrappers shape the question first.
 */
import type { DictCode } from '@/contract/platform/reference'
import { post, postField } from '../request/post'

export const obtainRegionalInfo = post('/lh-comp/uws/geomap/region_tree_inf/do_subnode_tree_list_get')

const dictionaries = post('/lh-comp/pws/dict/dict_tree_data_inf/do_node_tree_map_get')
/**
 * The service takes a list: `'projBuildType'` is sent as `['projBuildType']`, while `[1, 5]` stays
 * as it is.
 */
export const getDictByCode = (codes: DictCode | string | (DictCode | string)[]) => dictionaries({ bsiTypeList: [codes].flat() })

export const dictStructure = post('/lh-bidctr/pws/dict/query/dict_tree_data')
/** Takes the `nodeValPath` of a certificate's type, as `queryCertificateMajor` does. */
export const dictBusinessCode = postField('/lh-bidctr/pws/dict/query/cpny_qualifctf_list', 'ctfTypeValPaths')

const majors = post('/lh-bidctr/pws/dict/query/person_ctf_level_do_query')
/**
 * Asks for up to 999 entries at once, so callers do no paging.
 */
export const queryCertificateMajor = (ctfTypeValPaths: string) => majors({ ctfTypeValPaths, pageSize: 999 })

export const certificateMajor = post('/lh-bidctr/pws/dict/query/ctf_major_list')

export const hotSearchList = post('/lh-comp/pws/cmsctr/search/do_cms_hot_search_list')
