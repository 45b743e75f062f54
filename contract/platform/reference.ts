export interface Region {
  /** Six digits. */
  regionCode: string
  regionName: string
  regionFullName: string
  /** Absent on a region without parts. */
  subNodeList?: Region[]
}

export interface DictNode {
  nodeVal: string
  showName: string
  /** The values from the top down, each closed by a slash: "/428/429/". */
  nodeValPath: string
  /** Absent on a leaf. */
  subNodeList?: DictNode[]
}

/** The dictionaries that screens ask for. */
export type DictCode =
  | 'projBuildType'
  | 'buildCpnyQualifType'
  | 'buildStaffQualifType'
  | 'bankAccountType'
  | 1 | 5 | 6 | 7 | 8 | 9 | 11 | 17

export interface ReferenceServices {
  '/lh-comp/uws/geomap/region_tree_inf/do_subnode_tree_list_get': { request: { maxLevel: number }, reply: Region[] }
  '/lh-comp/pws/dict/dict_tree_data_inf/do_node_tree_map_get': {
    request: { bsiTypeList: (DictCode | string)[] }
    reply: Record<string, DictNode>
  }
}
