/*
 * Three enterprise pages: only certification is typed into, and only the notices get a list of 50
 * rows.
 */
import type { Screen } from '../screens'

export const screens: Screen[] = [
  { address: '/enterprise/manage', ready: '.enterprise-manage .entry-tile' },
  { address: '/enterprise/certification', ready: '.certification .el-form-item', field: '.certification .el-form-item input' },
  { address: '/enterprise/notice', ready: 'article', list: '/lh-comp/uws/ent/notice/list' },
]
