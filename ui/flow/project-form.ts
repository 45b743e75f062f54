/*
 * Describes, as plain data, the fields for entering a project and the tender's owner by hand.
 * Entries of type 'title' head the groups of fields below them, so the order of the list matters.
 * The last title has no field after it here: what belongs under it comes from the edition that
 * uses the list.
 */
import { round } from 'lodash-es'
import { cityField } from '@/ui/kit/controls/entries'
import type { FormField } from '@/ui/kit/form/field'
import LhAddContact from './LhAddContact.vue'

/** The form fields of a project that is entered by hand. Each edition adds the tender file and `noticeField` in its own way. */
export const projectFields: readonly FormField[] = [
  { prop: 'projectTitle', type: 'title', label: '招标项目信息' },
  { prop: 'projName', label: '招标项目名称', required: true },
  { prop: 'projCode', label: '招标项目编号', required: true },
  { prop: 'bidOpenTime', label: '开标时间', type: 'datetime', required: true },
  { prop: 'bidApplyTimeEnd', label: '报名截止时间', type: 'datetime', required: true },
  {
    prop: 'secBudget', label: '项目预算', type: 'input-number', required: true, attrs: { append: '万元', min: 0, max: 99999999 },
    // An empty budget stays '' and 0 stays 0, because && returns them unrounded. The unit is
    // 10,000 yuan, so six decimals reach down to 0.01 yuan: 12.3456789 becomes 12.345679.
    outputFormat: (budget: number | '') => budget && round(budget, 6),
  },
  { prop: 'cityCode', label: '发布城市', required: true, ...cityField() },
  { prop: 'ownerTitle', type: 'title', label: '招标单位信息' },
  { prop: 'ownerName', label: '招标单位', required: true },
  { prop: 'ownerLinkName', label: '招标单位联系人' },
  { prop: 'ownerLinkPhone', label: '招标单位联系方式', type: 'component', component: LhAddContact },
  { prop: 'fileTitle', type: 'title', label: '招标文件' },
]

export const noticeField: FormField = { prop: 'bidNoticeSrcUrl', label: '招标公告网址' }
