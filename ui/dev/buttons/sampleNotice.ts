import { getTencentList } from '@/ui/core/api/tenders'
import { dataOf } from '@/ui/core/request/request'
import { DEV_NOTICE } from '@/ui/core/settings'

/** The tender notice that is named in the settings, or else any that the service has. */
export async function sampleNotice(): Promise<{ id: string, noticeId: string } | undefined> {
  const [id, noticeId] = DEV_NOTICE.split(' ')
  if (noticeId) return { id, noticeId }
  const found = await getTencentList({ pageNum: 1, pageSize: 1 }).then(dataOf).catch(() => undefined)
  const [notice] = found?.list ?? []
  return notice && { id: String(notice.projSecId), noticeId: String(notice.noticeId) }
}
