import { ElMessage } from 'element-plus'
import { ref } from 'vue'
import type { Id } from '@/contract/envelope'
import type { FileRef } from '@/contract/files'
import { dataOf } from '@/ui/core/request/request'
import { downloadProjectFile } from '@/ui/flow/downloadProjectFile'
import { isStored } from '../editors'
import type { DocumentRequests } from './editions'
import { EDITOR, type Documents } from './useDocuments'

/** What can be done with each part of a bid document, one action after the other: clicks meanwhile do nothing. */
export function useDocumentActions(instId: Id, documents: Documents, requests: DocumentRequests) {
  const running = ref(false)

  async function act(work: () => Promise<unknown>): Promise<void> {
    if (running.value) return
    running.value = true
    try {
      await work()
    } catch {
      // The request layer has told the user.
    }
    running.value = false
  }

  /** Also a refusal shows what is there now: a colleague may have been faster. */
  const change = (work: () => Promise<unknown>) => act(() => work().finally(() => documents.refresh()))

  const mark = (splitId: Id, docStatus: 1 | 2) =>
    change(async () => dataOf(await requests.changeDocSplitStatus({ instId, splitId, docStatus })))

  const remove = (splitId: Id) => change(async () => {
    dataOf(await requests.deleteFile({ instId, splitIds: [splitId] }))
    ElMessage.success('删除成功')
  })

  const replace = (splitId: Id, newFile: FileRef) => act(async () => {
    // Saved later, what was typed last would take the place of the import.
    await documents.close()
    try {
      dataOf(await requests.changeDocSplitFile({ instId, splitId, newFile }))
      ElMessage.success('导入成功')
    } finally {
      await documents.refresh()
      await documents.open({ splitId })
    }
  })

  /** Each save makes another file of a document: the outline of a while ago may name an old one. */
  const download = (splitId: Id) => act(async () => {
    if (!await isStored(EDITOR) || !await documents.refresh()) return
    const split = documents.splits.find(({ id }) => id === splitId)
    if (split) await downloadProjectFile({ fileId: split.docFileId }, split.docBsiName)
  })

  return { running, mark, remove, replace, download }
}
