/*
 * Answers lookups of reference data that need neither the store nor the caller: dictionaries by
 * code, levels and specialties below given paths, and all specialties.
 */
import type { DictionaryServices } from '@/contract/tenders/dictionaries'
import type { Handlers } from '../engine/gateway'
import { page } from '../engine/lists'
import { ids, text } from '../engine/read'
import { dictionary } from '../platform/reference/dictionaries'
import { allSpecialties, levelsBelow, specialtiesBelow } from './qualifications'

/**
 * Dictionaries are joined in the order of the codes asked for, and an unknown code adds nothing.
 * `allSpecialties` goes out whole, without pages.
 */
export const dictionaries: Handlers<keyof DictionaryServices> = {
  '/lh-bidctr/pws/dict/query/dict_tree_data': ({ request }) => ids(request.bsiTypeList).flatMap(code => dictionary(code) ?? []),
  '/lh-bidctr/pws/dict/query/cpny_qualifctf_list': ({ request }) => page(levelsBelow(text(request.ctfTypeValPaths)), request),
  '/lh-bidctr/pws/dict/query/person_ctf_level_do_query': ({ request }) => page(specialtiesBelow(text(request.ctfTypeValPaths)), request),
  '/lh-bidctr/pws/dict/query/ctf_major_list': () => allSpecialties,
}
