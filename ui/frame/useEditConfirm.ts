import { computed, type Ref, type WritableComputedRef } from 'vue'
import { useRouter } from '@/ui/core/router/router'
import { isEditMap } from '@/ui/core/stores/edit-marks'
import { editConfirmPromise } from '@/ui/core/utils/prompts'

/** Marks pages that hold unsaved edits, and asks before they are left. A question rejects when the user stays. */
export function useEditConfirm() {
  const { currentRoute } = useRouter()
  const { path } = currentRoute.value
  let mark: WritableComputedRef<boolean> | undefined

  const judgeNeedConfirm = async (path: string) => isEditMap.get(path) ? editConfirmPromise() : undefined

  return {
    isEditMap,
    /** The mark of the page that took the hook. Taking it clears it: whoever only asks must leave it alone. */
    get isEdit() {
      return mark ??= markOf(path)
    },
    judgeNeedConfirm,
    judgeCurrentNeedConfirm: () => judgeNeedConfirm(currentRoute.value.path),
    getPathEditStatus: (path: Ref<string>) => isEditMap.get(path.value),
  }
}

function markOf(path: string) {
  isEditMap.set(path, false)
  return computed({
    get: () => isEditMap.get(path) ?? false,
    set: edited => void isEditMap.set(path, edited),
  })
}

/** Asks once for all these pages and answers whether they may go; their marks go with the answer. */
export async function giveUpEdits(paths: string[]): Promise<boolean> {
  const marked = paths.filter(path => isEditMap.get(path))
  if (!marked.length) return true
  try {
    await editConfirmPromise()
  } catch {
    return false
  }
  for (const path of marked) isEditMap.delete(path)
  return true
}
