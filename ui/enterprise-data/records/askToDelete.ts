import { ElMessage } from 'element-plus'
import type { ResponseEnvelope } from '@/contract/envelope'
import { succeeded } from '@/ui/core/request/request'
import { WorkConfirm, type WorkConfirmOptions } from '@/ui/kit/dialogs/WorkConfirm'

const usual: WorkConfirmOptions = {
  title: '温馨提示', message: '删除后不可恢复，是否继续删除', confirmButtonText: '删除', iconColor: '#3450FF', type: 'primary',
}

/** Deletes records after a question. `settle` loads the list anew, even after a refusal: a colleague may have deleted them first. */
export function askToDelete(remove: () => Promise<ResponseEnvelope>, settle: (deleted: boolean) => unknown, question = usual): void {
  WorkConfirm({
    ...question,
    callback: async (answer) => {
      if (answer !== 'confirm') return
      // The request layer tells the user of a failure.
      const deleted = await remove().then(succeeded).catch(() => false)
      if (deleted) ElMessage.success('删除成功')
      settle(deleted)
    },
  })
}
