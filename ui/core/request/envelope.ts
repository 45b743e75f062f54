import { TERM_TYPE, VERSION } from '../settings'

/** Keys that the service reads beside `data`. */
const outKeys = ['funName', 'funPath', 'pageNeedCount', 'pageNum', 'pageSize', 'sortField', 'sortOrder']

/** Multipart bodies, sent as they are. */
const noHandleData = ['/lh-usrctr/uws/usrctr/acc_inf/head_img_upload']

export function bodyFor(path: string, body: object = {}): object {
  if (noHandleData.includes(path)) return body
  const top: Record<string, unknown> = {}
  const data: Record<string, unknown> = {}
  for (const [key, value] of Object.entries(body)) (outKeys.includes(key) ? top : data)[key] = value
  return { ...top, data: { ...data, termType: TERM_TYPE, vsCode: VERSION } }
}
