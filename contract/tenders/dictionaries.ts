import type { Nothing, Paged, Paging } from '../envelope'
import type { DictNode } from '../platform/reference'

/** A level of a company qualification, below a leaf of "buildCpnyQualifType". */
export interface QualificationLevel {
  infCode: string
  /** The level's name on certificates. */
  ctflevelName: string
  /** The level's name in lists; some levels have only `levelName`. */
  showName?: string
  levelName?: string
}

/** A specialty of a staff certificate type. */
export interface Specialty {
  infCode: string
  infName: string
}

export interface DictionaryServices {
  '/lh-bidctr/pws/dict/query/dict_tree_data': { request: { bsiTypeList: string | string[] }, reply: DictNode[] }
  '/lh-bidctr/pws/dict/query/cpny_qualifctf_list': { request: Paging & { ctfTypeValPaths: string }, reply: Paged<QualificationLevel> }
  '/lh-bidctr/pws/dict/query/person_ctf_level_do_query': { request: Paging & { ctfTypeValPaths: string }, reply: Paged<Specialty> }
  '/lh-bidctr/pws/dict/query/ctf_major_list': { request: Nothing, reply: { infCode: string, specialtyName: string }[] }
}
