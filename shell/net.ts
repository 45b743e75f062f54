import http from 'node:http'
import https from 'node:https'

/** The update client speaks through this; Node's own requests have the same shape. */
export const net = {
  request: (options: http.RequestOptions) => (options.protocol === 'http:' ? http : https).request(options),
}
