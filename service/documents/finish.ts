import { refuse } from '../engine/answers'
import type { Stored } from '../engine/database'
import type { Actor } from '../projects/flow/actor'
import { move } from '../projects/flow/machine'
import type { Project } from '../projects/records'
import type { Service } from '../service'
import { joinWord } from './join/join'
import { splitsOf } from './splits'
import { readWord, type WordParts } from './word/read'

/** The whole bid of a project's documents. One that can't be read would be missing there, so it is refused by its name. */
export async function joinDocuments(service: Service, instId: number): Promise<Buffer> {
  const documents: WordParts[] = []
  for (const { docFileId, docBsiName } of splitsOf(service, instId)) documents.push(await readWord(await service.files.read(docFileId), docBsiName))
  if (!documents.length) refuse('标书中没有文档，请先选择标书模板')
  return joinWord(documents)
}

/** Hands the joined bid on to the next step. */
export function finishDocuments(service: Service, actor: Actor, project: Stored<Project>, whole: number): void {
  move(service, actor, project, 'finishDocument', { change: { attachments: { ...project.attachments, 50: [whole] } } })
}

export function wholeName({ projName }: Stored<Project>): string {
  return `${projName}-投标文件.docx`
}
