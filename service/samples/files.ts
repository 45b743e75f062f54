import { readFileSync } from 'node:fs'
import { basename, extname, join } from 'node:path'
import type { Service } from '../service'
import { drawCertificate, drawPaper } from './certificate'
import { writePdf } from './pdf'

/** Two folders up is the package, from the sources and from the built service alike. */
const folder = join(import.meta.dirname, '../../service/samples/files')

const sources = {
  licence: 'pictures/licence.jpg',
  idCardBack: 'pictures/id-card-back.jpg',
  labourContract: 'pictures/labour-contract.jpg',
  socialSecurity: 'pictures/social-security.jpg',
  auditReport: 'pictures/audit-report.jpg',
  awardLetter: 'pictures/award-letter.jpg',
  worksContract: 'pictures/works-contract.jpg',
  acceptance: 'pictures/acceptance.jpg',
  bankPermit: 'pictures/bank-permit.jpg',
  organisation: 'pictures/organisation.jpg',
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
  xlsx: 'documents/quantities.xlsx',
  pptx: 'documents/briefing.pptx',
  zip: 'documents/drawings.zip',
  txt: 'documents/projects.txt',
  lesson1: 'documents/lesson-1.mp4',
  lesson2: 'documents/lesson-2.mp4',
  stream: 'documents/lesson-3.m3u8',
  streamed: 'documents/lesson-3.mpeg',
} as const

export type SampleSource = keyof typeof sources

/** Makes the files of the samples. Each function gives the id of a stored file. */
export interface SampleFiles {
  /** The sample itself, or its copy under a name, which is given without suffix. The same name gives the same copy. */
  file: (source: SampleSource, name?: string) => number
  /** The identity card of a sample person, counted from 0. */
  idCard: (person: number) => number
  /** The certificate's name becomes the file's, too. */
  certificate: (...words: Parameters<typeof drawCertificate>) => number
  /** A paper of a company that is no certificate. */
  paper: (company: string, name: string) => number
  pdf: (name: string, title: string, paragraphs: readonly string[]) => number
}

export function sampleFiles({ files }: Service): SampleFiles {
  const stored = new Map<string, number>()
  const once = (key: string, store: () => { fileId: number }) => {
    const fileId = stored.get(key) ?? store().fileId
    stored.set(key, fileId)
    return fileId
  }
  const file = (source: SampleSource, name?: string): number => {
    const own = once(source, () => files.add(source === 'stream' ? playlist() : readSample(source), basename(sources[source])))
    // Copies share the content, which is thus on the disk only once.
    return name ? once(`${source}/${name}`, () => files.copy(own, {}, name + extname(sources[source]))) : own
  }
  // The playlist has to name its film by the film's address in this service.
  const playlist = () =>
    Buffer.from(readSample('stream').toString().replaceAll(basename(sources.streamed), files.show(file('streamed')).urlPath))
  return {
    file,
    idCard: person => once(`idCard/${person}`, () => files.add(readFileSync(join(folder, `pictures/id-cards/${person + 1}.jpg`)), '身份证人像面.jpg')),
    certificate: (...words) => files.add(Buffer.from(drawCertificate(...words)), `${words[1]}.svg`).fileId,
    paper: (company, name) => once(`${company}/${name}`, () => files.add(Buffer.from(drawPaper(company, name)), `${name}.svg`)),
    pdf: (name, title, paragraphs) => files.add(writePdf(title, paragraphs), `${name}.pdf`).fileId,
  }
}

export function readSample(source: SampleSource): Buffer {
  return readFileSync(join(folder, sources[source]))
}

/** A part of a bid document as it is before it is filled. */
export function readTemplate(name: string): Buffer {
  return readFileSync(join(folder, `templates/${name}.docx`))
}
