import { ElMessage } from 'element-plus'
import type { Id } from '@/contract/envelope'
import { useNavigate } from './useNavigate'

interface Project {
  projName?: string
  projSecId?: Id
  bidNoticeSrcUrl?: string | null
  /** A project's details have the tender file's id, rows of lists have the file itself. */
  bidFlowFileId?: Id
  bidFlowFile?: { fileId: Id }
  currentNodeCode?: number
  currentNodeIndex?: number
}

/** Opens the tender notice and the tender file of a project. */
export function useTenderPapers() {
  const { navigateTo } = useNavigate()

  /** Opens the notice on the site where it was published, or else in the client's own library. */
  function openNotice(project: Project): void {
    if (project.bidNoticeSrcUrl) navigateTo(project, '/workbench/page/external-website-page', { id: 'bidNoticeSrcUrl' })
    else navigateTo(project, `/national-bid/bid-detail?id=${encodeURIComponent(project.projSecId ?? '')}`)
  }

  function openTenderFile(project: Project, missing = '暂无招标文件，请前往招标公告源地址下载'): void {
    const fileId = project.bidFlowFileId ?? project.bidFlowFile?.fileId
    if (fileId) navigateTo(project, '/workbench/page/preview-files', { id: 'projName', type: fileId })
    else ElMessage.error(missing)
  }

  return { openNotice, openTenderFile }
}
