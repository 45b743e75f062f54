import { ElMessage } from 'element-plus'
import type { Id, ResponseEnvelope } from '@/contract/envelope'
import type { PersonalProjectDetail, ProjectDetail } from '@/contract/projects/project'
import type { getBidFlowFileList, getDynamicList, sendDynamicComment } from '@/ui/core/api/bid-flow/project'
import { dataOf, succeeded } from '@/ui/core/request/request'
import { useUserStore } from '@/ui/core/stores/user'
import { useAnswer } from '@/ui/kit/useAnswer'

type AnyDetail = ProjectDetail | PersonalProjectDetail

/** The requests for a project, as `ui/core/api/bid-flow/project.ts` has them, and its counterpart for the personal edition. */
export interface ProjectRequests<Detail = AnyDetail> {
  getInstDetail: (project: { instId: Id, pageCode: number | string }) => Promise<ResponseEnvelope<Detail>>
  getDynamicList: typeof getDynamicList
  getBidFlowFileList: typeof getBidFlowFileList
  sendDynamicComment: typeof sendDynamicComment
}

export type Project = ReturnType<typeof useProject>

/**
 * The project that a page is about, in the edition whose requests are handed in:
 *
 *     import * as requests from '@/ui/core/api/bid-flow/project'
 *     const project = useProject(instId, requests)
 *     if (await project.detail.load(pageCode)) void project.dynamics.load()
 */
export function useProject<Detail extends AnyDetail>(instId: Id, requests: ProjectRequests<Detail>) {
  const detail = useAnswer(async (pageCode: number | string) => {
    const reply = await requests.getInstDetail({ instId, pageCode })
    const data = dataOf(reply)
    if (!data) throw new Error('There is no such project')
    return { ...reply, data: { ...data, instId } }
  })
  const dynamics = useAnswer(async () => {
    const reply = await requests.getDynamicList({ currentNodeIndex: '', instId, projSecId: detail.data?.projSecId })
    return { ...reply, data: reply.data?.list ?? [] }
  })
  const files = useAnswer(async () => {
    const reply = await requests.getBidFlowFileList({ instId })
    return { ...reply, data: reply.data ?? [] }
  })

  /** Sends a comment, and answers whether the service has accepted it. */
  async function comment(content: string): Promise<boolean> {
    const { currentNodeCode: currentNodeIndex, projSecId } = detail.data ?? {}
    const { entId } = useUserStore().enterpriseInfo
    try {
      if (!succeeded(await requests.sendDynamicComment({ content, currentNodeIndex, entId, instId, projSecId }))) return false
    } catch {
      // The request layer has told the user of the failure.
      return false
    }
    ElMessage.success('发送成功')
    void dynamics.load()
    return true
  }

  return { instId, detail, dynamics, files, comment }
}
