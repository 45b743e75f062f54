/*
 * Checks the three outcomes of `isServing`: true while the test service runs, false once it has
 * stopped, and a rejection when a different HTTP server holds the port.
 */
import { once } from 'node:events'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { expect, it } from 'vitest'
import { isServing } from '@/scripts/service.js'
import { startTestService } from '@/service/testing'

it('tells whether the local service, another program or nothing answers at an address', async () => {
  const service = await startTestService({ samples: false })
  expect(await isServing(service.address)).toBe(true)
  await service.stop()
  expect(await isServing(service.address)).toBe(false)

  // Answers JSON at the root and drops the connection at other paths; the loop below expects the
  // same rejection for both.
  const other = createServer((request, reply) => request.url === '/' ? reply.end('{"code":0}') : request.destroy()).listen(0, '127.0.0.1')
  await once(other, 'listening')
  const address = `http://127.0.0.1:${(other.address() as AddressInfo).port}`
  for (const path of ['', '/closes']) await expect(isServing(address + path)).rejects.toThrow('Another program')
  other.close()
})
