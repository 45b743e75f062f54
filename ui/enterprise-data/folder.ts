import { computed, inject, provide, type InjectionKey } from 'vue'
import type { Id } from '@/contract/envelope'
import { isCompanyDataEditor } from '@/ui/core/utils/roles'

const key: InjectionKey<{ readonly entId?: Id }> = Symbol('data folder')

/** Tells the components inside whose records they show. */
export function provideFolder(folder: { readonly entId?: Id }): void {
  provide(key, folder)
}

/** The data folder whose records are edited here; none for the company's own. It never changes: another folder gets new components. */
export const useFolder = (): Id | undefined => inject(key)!.entId

/** Whether the user may change these records. In a data folder they always may, since it is their own. */
export function useMayEdit() {
  const entId = useFolder()
  return computed(() => Boolean(entId) || isCompanyDataEditor())
}
