/*
 * Keeps the headings of the guide under fixed names. `satisfies` checks each entry against
 * `Status` but preserves the literal keys, so `StatusName` grows with the table and a misspelt
 * name doesn't compile.
 */
import type { IconName } from '@/ui/core/icons/drawings'

interface Status {
  icon: IconName
  title: string
  description?: string
}

/** The icon, title and text at the top of each step of the guide. */
export const statuses = {
  'init': { icon: 'bid-ent', title: '绑定企业', description: '您还未绑定企业，请选择绑定方式' },
  'join': { icon: 'bid-ent', title: '申请加入企业', description: '请输入企业名称或企业邀请码，输入有误时无法提交申请' },
  'wait': { icon: 'await-cross', title: '等待申请通过' },
  'join-fail': { icon: 'apply-fail', title: '申请失败' },
  'join-success': { icon: 'logo-round', title: '欢迎您使用企业版鹿禾vuru' },
  'ent-auth': { icon: 'certi-ent', title: '企业认证', description: '此信息用于在本平台进行认证使用，任何更改都需要重新提交审核。' },
  'ent-create': { icon: 'await-cross', title: '等待认证通过', description: '创建成功' },
  'ent-wait': { icon: 'await-cross', title: '等待认证通过' },
  'ent-fail': { icon: 'apply-fail', title: '审核失败' },
  'ent-success': { icon: 'logo-round', title: '欢迎您使用企业版鹿禾vuru', description: '恭喜您，企业认证通过' },
  'ent-supplement': { icon: 'certi-ent', title: '补充认证信息' },
  'ent-supplement-wait': { icon: 'certi-ent', title: '等待企业创建者补充认证信息' },
} satisfies Record<string, Status>

export type StatusName = keyof typeof statuses
/**
 * Returns the wider `Status`, so callers can read `description` for any name, though entries such
 * as 'wait' have none and give undefined.
 */
export const statusOf = (name: StatusName): Status => statuses[name]
