import { rm } from 'node:fs/promises'

/* Deletes what the local service has stored; its next start loads the sample data anew. */
const running = await fetch('http://127.0.0.1:8170').then(() => true, () => false)
if (running) {
  console.error('The local service is running. Quit the client first.')
  process.exit(1)
}
await rm(process.env.SERVICE_DATA ?? '.data/service', { recursive: true, force: true })
