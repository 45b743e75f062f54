import { createServer } from 'node:net'

/** The wanted port, or any free one when it is taken. */
export async function freePort(wanted: number): Promise<number> {
  return await listen(wanted) ?? (await listen(0))!
}

function listen(port: number): Promise<number | undefined> {
  return new Promise((resolve) => {
    const server = createServer()
    server.once('error', () => resolve(undefined))
    server.listen(port, '127.0.0.1', () => {
      const address = server.address()
      server.close(() => resolve(typeof address === 'object' ? address?.port : undefined))
    })
  })
}
