import { rm } from 'node:fs/promises'
import { isServing } from './service.js'

/* Deletes what the local service has stored; its next start loads the sample data anew. */
const fault = await isServing().then(running => running && 'The local service is running. Quit the client first.', error => error.message)
if (fault) {
  console.error(fault)
  process.exit(1)
}
await rm(process.env.SERVICE_DATA ?? '.data/service', { recursive: true, force: true })
