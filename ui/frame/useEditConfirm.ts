import type { Ref } from 'vue'
import { usePage } from '@/ui/core/page'
import { editMark, isEditMap } from '@/ui/core/stores/edit-marks'
import { editConfirmPromise, mayGo } from '@/ui/core/utils/prompts'

/** Marks pages that hold unsaved edits, and asks before they are left. The functions that ask reject when the user stays. */
export function useEditConfirm() {
  const { path } = usePage()
  const isEdit = editMark(path)

  const judgeNeedConfirm = async (path: string) => isEditMap.has(path) ? editConfirmPromise() : undefined

  return {
    isEditMap,
    /** Whether the caller's part of the page has unsaved edits. The page counts as edited while any of its parts does. */
    isEdit,
    judgeNeedConfirm,
    judgeCurrentNeedConfirm: () => judgeNeedConfirm(path),
    getPathEditStatus: (path: Ref<string>) => isEditMap.has(path.value),
  }
}

/** Asks once whether the unsaved edits of these pages, or of all, may be given up. If so, the pages no longer count as edited. */
export async function giveUpEdits(paths = [...isEditMap.keys()]): Promise<boolean> {
  const marked = paths.filter(path => isEditMap.has(path))
  if (!await mayGo(marked.length > 0)) return false
  for (const path of marked) isEditMap.delete(path)
  return true
}
