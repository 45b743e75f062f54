import type { Stored } from '../../engine/database'
import type { Project } from '../../projects/records'
import type { Service } from '../../service'
import type { SplitDocument } from '../records'
import { readWord } from '../word/read'
import { showFillData } from './fill-data'
import { offerOf } from './offer'
import { enclose } from './scans'

/** Fills the documents' templates from the project's saved data. Those whose template is no Word file are left as they are. */
export async function fillDocuments(service: Service, project: Stored<Project>, splits: readonly Stored<SplitDocument>[]) {
  const { files } = service
  const { fillTemplate } = await import('./template')
  const offer = offerOf(service, project, showFillData(service, project))
  const enclosures = await enclose(files, Object.values(offer.lists).flat().flatMap(record => record.files))
  const filled: { split: Stored<SplitDocument>, content: Buffer }[] = []
  const left: Stored<SplitDocument>[] = []
  for (const split of splits) {
    const template = await files.read(split.templateFileId)
    const parts = await readWord(template, split.docBsiName).catch(() => undefined)
    if (parts) filled.push({ split, content: await fillTemplate(template, split.docBsiName, offer, enclosures) })
    else left.push(split)
  }
  return { filled, left }
}
