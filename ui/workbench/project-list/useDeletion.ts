/*
 * Asks for confirmation, sends the ids of all chosen projects in one request, and reports success.
 * `deleting` is true while the request runs.
 */
import { ElMessage } from 'element-plus/es/components/message/index.mjs'
import { ref } from 'vue'
import type { Id, ResponseEnvelope } from '@/contract/envelope'
import type { ProjectRow } from '@/contract/projects/project'
import { succeeded } from '@/ui/core/request/request'
import { useTakenNotices } from '@/ui/flow/useTakenNotices'
import { WorkConfirm } from '@/ui/kit/dialogs/WorkConfirm'

type Request = (question: { instId: Id[] }) => Promise<ResponseEnvelope>

/** Deletes several projects at once, if the user agrees. */
export function useDeletion(request: Request | undefined) {
  const deleting = ref(false)
  const { remember } = useTakenNotices()

  function askToDelete(projects: ProjectRow[]) {
    WorkConfirm({
      title: '温馨提示',
      type: 'warning',
      message: '是否删除该已选中的招标项目？',
      callback: action => action === 'confirm' && void remove(projects),
    })
  }

  async function remove(projects: ProjectRow[]) {
    deleting.value = true
    // Without a `request` the result is undefined, and a rejection becomes false; both end below
    // without a message.
    const done = await request?.({ instId: projects.map(({ instId }) => instId) }).then(succeeded).catch(() => false)
    deleting.value = false
    if (!done) return
    // The request identifies projects by `instId`, but the notices go by `projSecId`. They are
    // updated only after a successful deletion.
    remember(false, ...projects.map(({ projSecId }) => projSecId))
    ElMessage.success('删除成功')
  }

  return { deleting, askToDelete }
}
