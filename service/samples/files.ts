import { readFileSync } from 'node:fs'
import { basename, extname, join } from 'node:path'
import type { Service } from '../service'

/** Two folders up is the package, from the sources and from the built service alike. */
const folder = join(import.meta.dirname, '../../service/samples/files')

const sources = {
  licence: 'pictures/licence.jpg',
  qualification: 'pictures/qualification.jpg',
  certificate: 'pictures/certificate.jpg',
  idCardFront: 'pictures/id-card-front.jpg',
  idCardBack: 'pictures/id-card-back.jpg',
  scan: 'pictures/scan.jpg',
  avatar1: 'pictures/avatar-1.png',
  avatar2: 'pictures/avatar-2.png',
  avatar3: 'pictures/avatar-3.png',
  avatar4: 'pictures/avatar-4.png',
  groupCode: 'pictures/group-code.png',
  helpAccount: 'pictures/help-account.png',
  helpSearch: 'pictures/help-search.png',
  helpDocuments: 'pictures/help-documents.png',
  helpTeam: 'pictures/help-team.png',
  helpBills: 'pictures/help-bills.png',
  pdf: 'documents/tender.pdf',
  docx: 'documents/plan.docx',
  xlsx: 'documents/quantities.xlsx',
  pptx: 'documents/briefing.pptx',
  zip: 'documents/drawings.zip',
  txt: 'documents/projects.txt',
  video: 'documents/lesson.mp4',
} as const

export type SampleSource = keyof typeof sources

/** Gives the id of a stored copy under that name, the suffix left out; the same copy for the same name. */
export type SampleFiles = (source: SampleSource, name?: string) => number

export function sampleFiles({ files }: Service): SampleFiles {
  const stored = new Map<string, number>()
  return (source, name) => {
    const path = sources[source]
    const fileName = `${name ?? basename(path, extname(path))}${extname(path)}`
    const key = `${source}/${fileName}`
    const fileId = stored.get(key) ?? files.add(readSample(source), fileName).fileId
    stored.set(key, fileId)
    return fileId
  }
}

export function readSample(source: SampleSource): Buffer {
  return readFileSync(join(folder, sources[source]))
}
