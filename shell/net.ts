import http from 'node:http'
import https from 'node:https'

/** In tests an address may lead elsewhere, here as in the browser (`MAP host:port host:port`). */
const [, from, host, port] = /^MAP (\S+) ([^\s:]+):(\d+)$/.exec(process.env.SHELL_HOSTS ?? '') ?? []

/** The update client speaks through this; Node's own requests have the same shape. */
export const net = {
  request: (options: http.RequestOptions) => {
    const moved = from === `${options.hostname}:${options.port}` ? { hostname: host, port } : {}
    return (options.protocol === 'http:' ? http : https).request({ ...options, ...moved })
  },
}
