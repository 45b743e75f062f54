import type { ResponseEnvelope } from '@/contract/envelope'
import axios from 'axios'
import { APP_ID, baseURL, TERM_TYPE, VERSION } from '../settings'

export interface RequestConfig {
  /** A service path, possibly with a query. */
  url: string
  method: 'post'
  data?: object
}

const client = axios.create({
  baseURL,
  timeout: 120_000,
  headers: { 'applicationId': APP_ID, 'usr-client-type': TERM_TYPE, 'usr-client-version': VERSION },
})

export async function request<Data = unknown>(config: RequestConfig): Promise<ResponseEnvelope<Data>> {
  return (await client.request<ResponseEnvelope<Data>>(config)).data
}

/** Only code 0 is success: the other accepted codes are refusals or questions. */
export function succeeded(reply: ResponseEnvelope): boolean {
  return reply.code === 0
}
