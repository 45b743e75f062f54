import { uniq } from 'lodash-es'
import type { Stored } from '../../engine/database'
import type { Project } from '../../projects/records'
import type { Service } from '../../service'
import type { SplitDocument } from '../records'
import { readWord } from '../word/read'
import { textOf } from '../word/text'
import { unzip } from '../word/unzip'
import { showFillData } from './fill-data'
import { offerOf } from './offer'
import { enclose } from './scans'

/** Fills the documents' templates from the project's saved data. Those whose template is no Word file are left as they are. */
export async function fillDocuments(service: Service, project: Stored<Project>, splits: readonly Stored<SplitDocument>[]) {
  const { files } = service
  const { fillTemplate } = await import('./template')
  const offer = offerOf(service, project, showFillData(service, project))
  const fileIds = Object.values(offer.lists).flat().flatMap(record => record.files)
  const enclosures = await enclose(files, fileIds)
  const filled: { split: Stored<SplitDocument>, content: Buffer }[] = []
  const left: Stored<SplitDocument>[] = []
  for (const split of splits) {
    const template = await files.read(split.templateFileId)
    const parts = await readWord(template, split.docBsiName).catch(() => undefined)
    if (parts) filled.push({ split, content: await fillTemplate(template, split.docBsiName, offer, enclosures) })
    else left.push(split)
  }
  const names = uniq(fileIds.map(fileId => enclosures.get(fileId)).filter(enclosure => typeof enclosure === 'string'))
  return { filled, left, unreadable: await namedIn(filled.map(({ content }) => content), names) }
}

/** Those of the names that stand in the documents, in place of files that can't be shown. Templates don't ask for all files. */
async function namedIn(documents: readonly Buffer[], names: readonly string[]): Promise<string[]> {
  if (!names.length) return []
  let text = ''
  for (const document of documents) text += textOf(await unzip(document, Infinity)).join('\n')
  return names.filter(name => text.includes(`（附件：${name}）`))
}
