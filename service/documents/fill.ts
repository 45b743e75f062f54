import type { FillData } from '@/contract/documents/fill-data'
import type { Stored } from '../engine/database'
import type { Project } from '../projects/records'
import type { Service } from '../service'

export type FillTexts = Record<string, string[]>

export function fillTexts(_service: Service, project: Stored<Project>, fill: FillData): FillTexts {
  return {
    docTime: [fill.docTime.slice(0, 10)],
    projName: [project.projName],
    projCode: [project.projCode],
    ownerName: [project.ownerName],
  }
}

/** A placeholder of several lines makes as many paragraphs; a name that nobody knows stays as it is. */
export function fillParagraph(paragraph: string, texts: FillTexts): string[] {
  const filled = paragraph.replace(/\{\{(\w+)\}\}/g, (whole, name: string) => Object.hasOwn(texts, name) ? texts[name].join('\n') : whole)
  return filled === paragraph ? [paragraph] : filled.split('\n')
}
