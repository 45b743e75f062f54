import type { InstanceServices, SharedInstanceServices } from '@/contract/projects/instance'
import { openEditor } from '../documents/editor/sessions'
import { forbid, found, refuse } from '../engine/answers'
import type { Stored } from '../engine/database'
import type { FileRecord } from '../engine/files/files'
import type { Handlers, SignedIn } from '../engine/gateway'
import { ownerOf, storeUpload } from '../platform/uploads'
import { actorOn, projectOf } from './flow/actor'
import { bothEditions } from './flow/editions'
import { workOn } from './flow/machine'
import { handler } from './flow/rights'
import { stepKind, stepKinds } from './flow/steps'
import type { Project } from './records'

type FilePath = `${string}/file/${string}`

export const projectFiles: Handlers<keyof InstanceServices & FilePath> = {
  ...bothEditions<keyof SharedInstanceServices & FilePath>(actorOf => ({
    '/lh-bidctr/uws/proj/bidflow/file/list': (call) => {
      const { bidFlowFile, attachments } = projectOf(call, actorOf(call), call.request.instId)
      return [
        { currentNodeIndex: 0 as const, files: call.files.showAll(bidFlowFile ? [bidFlowFile] : []) },
        ...stepKinds.map(({ code }) => ({ currentNodeIndex: code, files: call.files.showAll(attachments[code]) })),
      ].filter(group => group.files.length)
    },

    '/lh-bidctr/uws/proj/bidflow/file/generation/url': call =>
      `${call.files.show(fileOf(call, call.request.fileId).fileId).url}&isDownload=1`,

    '/lh-bidctr/uws/proj/bidflow/file/preview': call => openEditor(call, fileOf(call, call.request.fileId).fileId),
  })),

  '/lh-bidctr/uws/proj/bidflow/file/upload': (call) => {
    const step = stepKind(call.request.nodeIndex).code
    const project = call.store.projects.get(call.request.instId)
    // A form uploads for a project that is still to be created.
    if (!project) return storeUpload(call)

    const actor = found(actorOn(call, project, call.viewer.userId), '项目不存在或已删除')
    const working = project.state === 'running' && project.step === step && handler(project, actor)
    if (working) workOn(call, project)
    // Files for the last two steps (70 and 80) are named by no later request, so they belong to the project at once.
    if (step < 70) return storeUpload(call)
    if (!working) return project.step === step ? forbid() : refuse('项目状态已变更，请刷新后重试')
    const file = storeUpload(call)
    const attached = [...project.attachments[step] ?? [], Number(file.fileId)]
    call.store.projects.patch(project.instId, { attachments: { ...project.attachments, [step]: attached } })
    return file
  },
}

/**
 * A file that the viewer may read: an own one, or one that a project of the viewer's refers to. The client keeps the
 * id that it loaded with a document, also after edits, and means the document as it is now.
 */
function fileOf(call: SignedIn, fileId: unknown): Stored<FileRecord> {
  const { store, files } = call
  const split = store.splitDocuments.get(store.documentVersions.get(fileId)?.splitId)
  const file = files.get(split?.docFileId ?? fileId)
  const mayRead = file && (files.find({ fileId: file.fileId }, ownerOf(call)) || (split
    ? isInvolved(call, store.projects.get(split.instId))
    : store.projects.find(project => refersTo(project, file.fileId) && isInvolved(call, project))))
  return found(mayRead && file, '文件不存在或已失效')
}

function isInvolved(call: SignedIn, project: Stored<Project> | undefined): boolean {
  return !!project && !!actorOn(call, project, call.viewer.userId)
}

function refersTo({ bidFlowFile, attachments }: Stored<Project>, fileId: number): boolean {
  return bidFlowFile === fileId || Object.values(attachments).some(files => files.includes(fileId))
}
