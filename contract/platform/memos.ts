import type { DateTime, Id, Nothing, Paged } from '../envelope'

export interface MemoItem {
  id: Id
  content: string
  /** 2 open, 1 done. */
  competeStatus: 1 | 2
  readonly?: boolean
}

export interface Memo {
  memoId: Id
  memoTitle: string
  memoContentList: MemoItem[]
  createTime: DateTime
  updateTime: DateTime
}

/** Without `memoId` a new memo; with `dataStatus` 0 the memo is deleted. */
export interface MemoChange {
  memoId?: Id
  memoTitle?: string
  memoContentList?: MemoItem[]
  dataStatus?: 0 | 1
}

export interface MemoServices {
  '/lh-comp/uws/ent/memo/list': { request: { pageNum?: number }, reply: Paged<Memo> }
  '/lh-comp/uws/ent/memo/save': { request: MemoChange, reply: Nothing }
}
