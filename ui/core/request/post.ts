import type { ResponseEnvelope } from '@/contract/envelope'
import type { ReplyOf, RequestOf, ServicePath } from '@/contract/services'
import { request, type RequestConfig } from './request'

/** Callers may leave out the record when none of its fields is needed. */
export type Body<Request> = Record<never, never> extends Request ? [data?: Request] : [data: Request]

export type Wrapper<Path extends ServicePath> = (...body: Body<RequestOf<Path>>) => Promise<ResponseEnvelope<ReplyOf<Path>>>

/** A request wrapper is a name for a path: `export const getBidFlowLogList = post('/lh-bidctr/…/log/list')`. */
export function post<Path extends ServicePath>(url: Path, options: Pick<RequestConfig, 'quiet' | 'patient' | 'timeout'> = {}): Wrapper<Path> {
  return (...[data]) => request<ReplyOf<Path>>({ url, method: 'post', data: data ?? {}, ...options })
}

type Value<Field> = undefined extends Field ? [value?: Field] : [value: Field]

/** For callers that give one value: it travels under the field's name. */
export function postField<Path extends ServicePath, Field extends keyof RequestOf<Path>>(url: Path, field: Field) {
  return (...[value]: Value<RequestOf<Path>[Field]>) => request<ReplyOf<Path>>({ url, method: 'post', data: { [field]: value } })
}
