import { computed, inject, provide, type InjectionKey } from 'vue'
import type { Id } from '@/contract/envelope'
import { isCompanyDataEditor } from '@/ui/core/utils/roles'

const key: InjectionKey<{ readonly entId?: Id }> = Symbol('data folder')

/** For the editor: whose records all that stands in it is about. */
export function provideFolder(folder: { readonly entId?: Id }): void {
  provide(key, folder)
}

/** The data folder whose records are edited here; none for the company's own. A change of folder makes its screens anew. */
export const useFolder = (): Id | undefined => inject(key)!.entId

/** Whether the user may change these records, and not only read them. A data folder is always the user's own. */
export function useMayEdit() {
  const entId = useFolder()
  return computed(() => Boolean(entId) || isCompanyDataEditor())
}
