import { refuse } from '../engine/answers'
import type { Stored } from '../engine/database'
import type { Actor } from '../projects/flow/actor'
import { move } from '../projects/flow/machine'
import type { Project } from '../projects/records'
import type { Service } from '../service'
import { withoutCodes } from './codes'
import { showFillData } from './fill/fill-data'
import { offerOf } from './fill/offer'
import { joinWord, type NamedDocument } from './join/join'
import type { SplitDocument } from './records'
import { splitsOf } from './splits'
import { readWord } from './word/read'

/** Joins a project's documents into the whole bid, with what is saved meanwhile. A document that can't be read would be missing there, so it is refused by its name. */
export async function joinDocuments(service: Service, instId: number): Promise<Buffer> {
  const splits = splitsOf(service, instId)
  if (!splits.length) refuse('标书中没有文档，请先选择标书模板')
  const project = service.store.projects.get(instId)!
  const offer = offerOf(service, project, showFillData(service, project))
  const contents = await Promise.all(splits.map(({ docFileId }) => service.files.read(docFileId)))
  const documents: NamedDocument[] = []
  for (const [index, { docBsiName: name }] of splits.entries()) documents.push({ name, parts: withoutCodes(await readWord(contents[index], name), offer) })
  const whole = await joinWord(documents)
  const isCurrent = String(filesOf(splits)) === String(filesOf(splitsOf(service, instId)))
  return isCurrent ? whole : joinDocuments(service, instId)
}

const filesOf = (splits: Stored<SplitDocument>[]) => splits.map(({ docFileId }) => docFileId)

/** Hands the joined bid on to the next step. */
export function finishDocuments(service: Service, actor: Actor, project: Stored<Project>, whole: number): void {
  move(service, actor, project, 'finishDocument', { change: { attachments: { ...project.attachments, 50: [whole] } } })
}

export function wholeName({ projName }: Stored<Project>): string {
  return `${projName}-投标文件.docx`
}
