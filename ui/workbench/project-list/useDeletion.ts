import { ElMessage } from 'element-plus/es/components/message/index.mjs'
import { ref } from 'vue'
import type { Id, ResponseEnvelope } from '@/contract/envelope'
import { succeeded } from '@/ui/core/request/request'
import { WorkConfirm } from '@/ui/kit/dialogs/WorkConfirm'

type Request = (question: { instId: Id[] }) => Promise<ResponseEnvelope>

/** Deletes several projects at once, if the user agrees. A refused deletion changes nothing. */
export function useDeletion(request: Request | undefined) {
  const deleting = ref(false)

  function askToDelete(instId: Id[]) {
    WorkConfirm({
      title: '温馨提示',
      type: 'warning',
      message: '是否删除该已选中的招标项目？',
      callback: action => action === 'confirm' && void remove(instId),
    })
  }

  async function remove(instId: Id[]) {
    deleting.value = true
    const done = await request?.({ instId }).then(succeeded).catch(() => false)
    deleting.value = false
    if (done) ElMessage.success('删除成功')
  }

  return { deleting, askToDelete }
}
