import { ElMessage } from 'element-plus'
import { ref } from 'vue'
import type { Id } from '@/contract/envelope'
import type { FileRef } from '@/contract/files'
import { dataOf } from '@/ui/core/request/request'
import { downloadProjectFile } from '@/ui/flow/downloadProjectFile'
import { isStored } from '../editors'
import type { DocumentRequests } from './editions'
import { EDITOR, type Documents } from './useDocuments'

/** What can be done with each document of a bid. Only one action runs at a time: clicks meanwhile do nothing. */
export function useDocumentActions(instId: Id, documents: Documents, requests: DocumentRequests) {
  const running = ref(false)

  async function act(work: () => Promise<unknown>): Promise<void> {
    if (running.value) return
    running.value = true
    try {
      await work()
    } catch {
      // The request layer has told the user of the failure.
    }
    running.value = false
  }

  /** Loads the list anew even after a refusal: a colleague may have changed the document first. */
  const change = (work: () => Promise<unknown>) => act(() => work().finally(() => documents.refresh()))

  const mark = (splitId: Id, docStatus: 1 | 2) =>
    change(async () => dataOf(await requests.changeDocSplitStatus({ instId, splitId, docStatus })))

  const remove = (splitId: Id) => change(async () => {
    dataOf(await requests.deleteFile({ instId, splitIds: [splitId] }))
    ElMessage.success('删除成功')
  })

  const replace = (splitId: Id, newFile: FileRef) => act(async () => {
    // Closing the document saves what was typed last. Saved after the import, that would overwrite it.
    await documents.close()
    try {
      dataOf(await requests.changeDocSplitFile({ instId, splitId, newFile }))
      ElMessage.success('导入成功')
    } finally {
      await documents.refresh()
      await documents.open({ splitId })
    }
  })

  /** Loads the list first: each save makes a new file of a document, and an older list names the old one. */
  const download = (splitId: Id) => act(async () => {
    if (!await isStored(EDITOR) || !await documents.refresh()) return
    const split = documents.splits.find(({ id }) => id === splitId)
    if (split) await downloadProjectFile({ fileId: split.docFileId }, split.docBsiName)
  })

  return { running, mark, remove, replace, download }
}
