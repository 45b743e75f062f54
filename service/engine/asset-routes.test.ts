/*
 * Asks an in-process server for addresses below `/assets/` and checks which of them answer.
 */
import fastify from 'fastify'
import { expect, it } from 'vitest'
import { assetRoutes } from './asset-routes'

it('serves the pictures of its folder and nothing else', async () => {
  const server = fastify()
  assetRoutes(server)
  const picture = await server.inject('/assets/windows/assets/icon/homepage.png')
  expect([picture.statusCode, picture.headers['content-type'], picture.rawPayload.subarray(1, 4).toString()]).toEqual([200, 'image/png', 'PNG'])
  // Encoded slashes lead out of the folder and `windows` is a folder itself: none of these is in
  // the set of served files.
  for (const path of ['windows', 'windows/assets/icon/none.png', '..%2Fserver.ts', '..%2F..%2Fpublic%2Fimages%2Ftray.png'])
    expect((await server.inject(`/assets/${path}`)).statusCode, path).toBe(404)
})
