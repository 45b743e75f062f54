import type { Ref } from 'vue'
import { usePage } from '@/ui/core/page'
import { editMark, isEditMap } from '@/ui/core/stores/edit-marks'
import { editConfirmPromise, mayGo } from '@/ui/core/utils/prompts'

/** Marks pages that hold unsaved edits, and asks before they are left. A question rejects when the user stays. */
export function useEditConfirm() {
  const { path } = usePage()
  const isEdit = editMark(path)

  const judgeNeedConfirm = async (path: string) => isEditMap.has(path) ? editConfirmPromise() : undefined

  return {
    isEditMap,
    /** The caller's own mark. The page counts as edited while any mark of its parts is set. */
    isEdit,
    judgeNeedConfirm,
    judgeCurrentNeedConfirm: () => judgeNeedConfirm(path),
    getPathEditStatus: (path: Ref<string>) => isEditMap.has(path.value),
  }
}

/** Asks once for all these pages, or for every one, and answers whether they may go; their marks go with the answer. */
export async function giveUpEdits(paths = [...isEditMap.keys()]): Promise<boolean> {
  const marked = paths.filter(path => isEditMap.has(path))
  if (!await mayGo(marked.length > 0)) return false
  for (const path of marked) isEditMap.delete(path)
  return true
}
