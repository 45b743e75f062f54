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

/** What the editor of the bid documents does in one edition, and not in the other. */
export interface EditorEdition {
  edition: Edition
  projectRequests: ProjectRequests
  documentRequests: DocumentRequests
  /** Why the viewer can't write the documents any more. */
  whyClosed: (project: ShownProject) => string | undefined
  cells: HeadCell[][]
  /** Said when a project has none. */
  noTenderFile?: string
  /** The project's head makes room for the document that is being written. */
  hidesHead?: boolean
  /** Who only watches is told the template, too. */
  watchersSeeTemplate?: boolean
  /** The dynamics stay open beside whatever is shown. */
  keepsDynamics?: boolean
  /** The documents are those of a chosen company, whose data folder may be gone. */
  needsFolder?: boolean
  /** Everything is loaded anew at each return to the tab, unless a document is being written. */
  loadsAtReturn?: boolean
  /** Closing the tab asks first while a document is being written. */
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
