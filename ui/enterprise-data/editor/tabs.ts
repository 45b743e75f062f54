import type { Component } from 'vue'
import EntAchievement from '../achievements/EntAchievement.vue'
import EntCertificate from '../certificates/EntCertificate.vue'
import EntFinance from '../finance/EntFinance.vue'
import BaseInfo from '../information/BaseInfo.vue'
import EntLog from '../log/EntLog.vue'
import EntPerson from '../people/EntPerson.vue'

interface EditorTab {
  value: string
  label: string
  screen: Component
  /** The tab exists only for the company's own records, not for data folders. */
  ownOnly?: boolean
}

/** The tabs of the records. Addresses name them by `value`. */
export const tabs: EditorTab[] = [
  { value: 'baseInfo', label: '企业资料', screen: BaseInfo },
  { value: 'projectPersonnel', label: '项目人员', screen: EntPerson },
  { value: 'certificate', label: '企业证书', screen: EntCertificate },
  { value: 'achievement', label: '企业业绩', screen: EntAchievement },
  { value: 'financeInfo', label: '财务信息', screen: EntFinance },
  { value: 'operationLog', label: '操作日志', screen: EntLog, ownOnly: true },
]
