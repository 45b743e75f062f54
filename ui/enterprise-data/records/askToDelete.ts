import { ElMessage } from 'element-plus'
import type { ResponseEnvelope } from '@/contract/envelope'
import { succeeded } from '@/ui/core/request/request'
import { WorkConfirm, type WorkConfirmOptions } from '@/ui/kit/dialogs/WorkConfirm'

const usual: WorkConfirmOptions = {
  title: '温馨提示', message: '删除后不可恢复，是否继续删除', confirmButtonText: '删除', iconColor: '#3450FF', type: 'primary',
}

/** Deletes records once the user is sure. */
export function askToDelete(remove: () => Promise<ResponseEnvelope>, deleted: () => unknown, question = usual): void {
  WorkConfirm({
    ...question,
    callback: async (answer) => {
      if (answer !== 'confirm') return
      try {
        if (!succeeded(await remove())) return
      } catch {
        // The request layer has told the user.
        return
      }
      ElMessage.success('删除成功')
      deleted()
    },
  })
}
