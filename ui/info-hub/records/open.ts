import { ElMessage } from 'element-plus'
import type { Headline } from '@/contract/platform/headlines'
import type { ResourceProduct } from '@/contract/platform/resources'
import { useRouter } from '@/ui/core/router/router'

/** A course opens with its lessons, any other product as a file or a text. */
export function openProduct({ prodId, prodType, stepStatus }: Pick<ResourceProduct, 'prodId' | 'prodType' | 'stepStatus'>, isCourse = false): void {
  if (stepStatus === 2) return void ElMessage.warning('该资源已下架')
  const course = prodType === 2 ? '/resource/architecture-courses/video' : '/resource/architecture-courses/article'
  void useRouter().push({ path: isCourse ? course : '/resource/resource-details/index', query: { prodId } })
}

/** Not every list tells whether a headline was taken down. If it was, the service refuses it when its page opens. */
export function openHeadline({ infoId, bsiStepStatus }: Partial<Pick<Headline, 'infoId' | 'bsiStepStatus'>>): void {
  if (bsiStepStatus === 2) return void ElMessage.warning('该文章已下架')
  void useRouter().push({ path: '/headlines/detail', query: { id: infoId } })
}
