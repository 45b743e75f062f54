import type { Paged, Paging } from '@/contract/envelope'
import type { Stored } from '../engine/database'
import type { Incoming, SignedIn } from '../engine/gateway'
import { page } from '../engine/lists'
import { ids } from '../engine/read'
import type { Service } from '../service'
import type { Owned } from './records'

/** A page of a family's records. Those asked for by their ids come all at once. */
export function pageOf<Data, Row>(
  call: SignedIn & { request: Incoming<Paging & { idList?: unknown }> },
  rows: Stored<Owned<Data>>[],
  show: (service: Service, row: Stored<Owned<Data>>) => Row,
): Paged<Row> {
  const wanted = new Set(ids(call.request.idList))
  const chosen = wanted.size ? rows.filter(({ id }) => wanted.has(String(id))) : rows
  return page(chosen, call.request, row => show(call, row), wanted.size ? Infinity : 10)
}
