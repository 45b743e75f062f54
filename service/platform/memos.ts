/*
 * Lists a user's memos and creates, changes or deletes them through a single save call. A save
 * without a memo id creates one, `dataStatus` 0 deletes it, and anything else changes it.
 */
import type { MemoItem, MemoServices } from '@/contract/platform/memos'
import { found } from '../engine/answers'
import type { Handlers } from '../engine/gateway'
import { newestFirst, page } from '../engine/lists'
import { flag, id, list, number, record, text } from '../engine/read'

export const memos: Handlers<keyof MemoServices> = {
  '/lh-comp/uws/ent/memo/list': ({ request, store, viewer }) => {
    const mine = store.memos.filter(memo => memo.userId === viewer.userId)
    return page(newestFirst(mine, memo => memo.createTime), request, ({ userId: _userId, ...memo }) => memo, 10)
  },

  '/lh-comp/uws/ent/memo/save': ({ request, store, clock, nextId, viewer }) => {
    // Holds only the fields that were sent, so a new title leaves the content alone and the
    // reverse.
    const sent = {
      ...request.memoTitle !== undefined && { memoTitle: text(request.memoTitle, 200) },
      ...request.memoContentList !== undefined && { memoContentList: list(request.memoContentList).map(itemOf) },
    }
    const now = clock.text()
    if (!id(request.memoId)) {
      // `sent` comes after the defaults to replace them.
      store.memos.put({ memoTitle: '新建列表', memoContentList: [], ...sent, memoId: nextId(), userId: viewer.userId, createTime: now, updateTime: now })
      return
    }
    const memo = store.memos.get(request.memoId)
    // Somebody else's memo becomes false here and is answered like one that doesn't exist.
    const { memoId } = found(memo?.userId === viewer.userId && memo)
    if (number(request.dataStatus) === 0) store.memos.remove(memoId)
    else store.memos.patch(memoId, { ...sent, updateTime: now })
  },
}

/**
 * An item without an id gets its place in the list, counted from 1.
 */
function itemOf(sent: unknown, index: number): MemoItem {
  const item = record(sent)
  return {
    id: number(item.id) ?? index + 1,
    content: text(item.content, 5000),
    competeStatus: number(item.competeStatus) === 1 ? 1 : 2,
    readonly: flag(item.readonly),
  }
}
