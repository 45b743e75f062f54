import type { Gateway } from '../engine/gateway'
import type { Service } from '../service'
import { sampleCompanyData } from './bid-data/company-data'
import { sampleDataFolders } from './bid-data/data-folders'
import { sampleCompanies } from './companies/companies'
import { sampleFiles, type SampleFiles } from './files'
import { samplePlatform } from './platform/platform'
import { sampleDocumentTemplates } from './projects/document-templates'
import { sampleProjects } from './projects/projects'
import { sampleTenders } from './tenders/tenders'

/** What the samples of every area are made with. */
export interface Samples extends Service {
  /** Posts to a path as a client would. */
  act: Gateway['act']
  file: SampleFiles
}

/** Fills an empty store, once. */
export async function loadSamples(service: Service, gateway: Gateway): Promise<void> {
  if (service.store.users.size) return
  const samples: Samples = { ...service, act: gateway.act.bind(gateway), file: sampleFiles(service) }
  service.transaction(() => {
    sampleCompanies(samples)
    sampleTenders(samples)
    samplePlatform(samples)
    sampleDocumentTemplates(samples)
  })
  await sampleCompanyData(samples)
  await sampleDataFolders(samples)
  await sampleProjects(samples)
}
