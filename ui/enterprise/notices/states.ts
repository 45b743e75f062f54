import type { CompanyNotice, NoticeStatus, NoticeChange } from '@/contract/companies/notices'
import type { Id } from '@/contract/envelope'
import type { IconName } from '@/ui/core/icons/drawings'

export interface NoticeAction {
  label: string
  icon: IconName
  managersOnly?: boolean
  /** A change of the notice, which the user has to confirm. */
  change?: { question: string, warning?: boolean, body: (entNoticeId: Id) => NoticeChange, done: string }
  /** What the action opens, if it doesn't change the notice. */
  open?: 'editor' | 'time' | 'detail'
}

const edit: NoticeAction = { label: '编辑', icon: 'edit', open: 'editor' }

/** What can be done with a notice, by its state when the list was loaded. */
export const actionsOf: Record<NoticeStatus, NoticeAction[]> = {
  1: [
    {
      label: '删除',
      icon: 'delete',
      change: { question: '删除后的草稿不可恢复，确认要删除吗？', warning: true, body: entNoticeId => ({ dataStatus: 0, entNoticeId }), done: '删除成功' },
    },
    edit,
  ],
  2: [
    {
      label: '取消发布',
      icon: 'feedback-close',
      change: { question: '是否取消发布？取消后公告自动变为草稿状态', body: entNoticeId => ({ noticeStatus: 1, entNoticeId }), done: '取消成功' },
    },
    { label: '修改时间', icon: 'time', open: 'time' },
    edit,
  ],
  3: [
    {
      label: '撤回',
      icon: 'withdraw',
      managersOnly: true,
      change: { question: '是否确认撤回该条公告？撤回后不可恢复，公告内容需要重新编辑', body: entNoticeId => ({ noticeStatus: 4, entNoticeId }), done: '撤回成功' },
    },
    { label: '查看详情', icon: 'show-eyes', open: 'detail' },
  ],
  4: [],
}

export const stateTabs: { value: NoticeStatus, label: string }[] = [
  { value: 3, label: '已发送' }, { value: 2, label: '待发送' }, { value: 4, label: '已撤回' }, { value: 1, label: '草稿' },
]

export const stateLooks: Record<NoticeStatus, 'info' | 'warning' | 'success' | 'danger'> = { 1: 'info', 2: 'warning', 3: 'success', 4: 'danger' }

export interface ShownNotices { state: NoticeStatus, list: CompanyNotice[] }
