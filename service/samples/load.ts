/*
 * Fills an empty or half-filled store with the samples and tells when they have gone out of date.
 * The mark in store.samples steers both: it is written after all other steps, so a load that
 * breaks off leaves none and the next call starts over.
 */
import dayjs from 'dayjs'
import type { Gateway } from '../engine/gateway'
import type { Service } from '../service'
import { sampleCompanyData } from './bid-data/company-data'
import { sampleDataFolders } from './bid-data/data-folders'
import { sampleCompanies } from './companies/companies'
import { sampleFiles } from './files'
import { samplePlatform } from './platform/platform'
import { sampleDocumentTemplates } from './projects/document-templates'
import { sampleProjects } from './projects/projects'
import type { Samples } from './samples'
import { sampleTenders } from './tenders/tenders'

/** Loads all sample data, once. */
export async function loadSamples(service: Service, gateway: Gateway): Promise<void> {
  const { store, clock, transaction } = service
  if (store.samples.size) return
  transaction(() => {
    // Rows left by a load that broke off would otherwise stand beside the new ones.
    for (const table of Object.values(store)) table.removeWhere(() => true)
  })
  const samples: Samples = { ...service, ...sampleFiles(service), act: gateway.act.bind(gateway) }
  transaction(() => {
    sampleCompanies(samples)
    sampleTenders(samples)
    samplePlatform(samples)
  })
  await sampleDocumentTemplates(samples)
  await sampleCompanyData(samples)
  await sampleDataFolders(samples)
  await sampleProjects(samples)
  transaction(() => store.samples.put({ name: 'all', time: clock.text() }))
}

/** Whether the samples were loaded a day ago or earlier: what they have for today lies in the past then. */
export function samplesAreOld({ store, clock }: Service): boolean {
  // The difference is cut to whole days: 23 hours after loading it is 0, after 25 hours it is 1.
  return dayjs(clock.now()).diff(store.samples.get('all')?.time, 'day') >= 1
}
