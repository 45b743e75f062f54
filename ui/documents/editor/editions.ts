import type { Edition } from '@/contract/platform/profile'
import * as companyDocuments from '@/ui/core/api/bid-flow/documents'
import * as companyProject from '@/ui/core/api/bid-flow/project'
import * as personalDocuments from '@/ui/core/api/personal/documents'
import * as personalProject from '@/ui/core/api/personal/project'
import { STANDARD_MAKING_PROCESS } from '@/ui/core/constants/bid-flow'
import { VERSION_ENT, VERSION_PERSONAL } from '@/ui/core/constants/editions'
import { enterpriseCells, type HeadCell, type ShownProject } from '@/ui/flow/head-cells'
import type { ProjectRequests } from '@/ui/flow/useProject'
import { personalCells } from '../personal-cells'

const EDITING = 50

export type DocumentRequests = Pick<typeof companyDocuments,
  'getStepDlt' | 'getDocEditConfig' | 'changeDocSplitStatus' | 'changeDocSplitFile' | 'deleteFile' | 'getDocBuildFinish' | 'applyForInterruption'>

/** How the editor of the bid documents differs between the enterprise and the personal edition. */
export interface EditorEdition {
  edition: Edition
  projectRequests: ProjectRequests
  documentRequests: DocumentRequests
  /** Why this user can't edit the documents any more; nothing as long as they can. */
  whyClosed: (project: ShownProject) => string | undefined
  cells: HeadCell[][]
  /** The message for a project without a tender file. */
  noTenderFile?: string
  /** The project's head is hidden while a document is being edited. */
  hidesHead?: boolean
  /** Users who may only read see the template's name, too. */
  watchersSeeTemplate?: boolean
  /** An open activity feed is still open when the user comes back to the documents. */
  keepsDynamics?: boolean
  /** The documents are filled from the data folder of a chosen company, which may have been deleted. */
  needsFolder?: boolean
  /** Everything is loaded anew at each return to the tab, unless a document is being edited. */
  loadsAtReturn?: boolean
  /** Closing the tab asks first while a document is being edited. */
  asksBeforeClosing?: boolean
}

export const enterprise: EditorEdition = {
  edition: VERSION_ENT,
  projectRequests: companyProject,
  documentRequests: companyDocuments,
  whyClosed: ({ canHandle, currentNodeCode = EDITING }) => {
    if (canHandle) return undefined
    const step = currentNodeCode === EDITING ? undefined : STANDARD_MAKING_PROCESS[currentNodeCode]
    return step ? `项目已进入「${step.name}」环节，不能再编辑标书` : '项目已结束，或已改由他人编辑标书'
  },
  cells: enterpriseCells,
  hidesHead: true,
  watchersSeeTemplate: true,
  keepsDynamics: true,
}

export const personal: EditorEdition = {
  edition: VERSION_PERSONAL,
  projectRequests: personalProject,
  documentRequests: { ...personalDocuments, applyForInterruption: personalDocuments.applyPeForInterruption },
  whyClosed: ({ instStatus }) => instStatus === 1 ? undefined : `项目已${instStatus === 2 ? '归档' : '终止'}，不能再编辑标书`,
  cells: personalCells,
  noTenderFile: '暂无招标文件',
  needsFolder: true,
  loadsAtReturn: true,
  asksBeforeClosing: true,
}
