import { ElCascader, ElCheckbox, ElCheckboxGroup, ElInput, ElRadioGroup, ElSelect } from 'element-plus'
import 'element-plus/es/components/cascader/style/css'
import 'element-plus/es/components/checkbox-button/style/css'
import 'element-plus/es/components/checkbox-group/style/css'
import 'element-plus/es/components/input/style/css'
import 'element-plus/es/components/radio-group/style/css'
import 'element-plus/es/components/select/style/css'
import type { Component } from 'vue'
import { readCode, readPhone, ungrouped } from '@/ui/core/utils/written'
import VmoBankInput from '../form-controls/VmoBankInput.vue'
import VmoEmailInput from '../form-controls/VmoEmailInput.vue'
import VmoInputNumber from '../form-controls/VmoInputNumber.vue'
import DateControl from './DateControl.vue'
import type { DateType } from './dates'
import type { ControlType } from './field'
import LhSwitch from './LhSwitch.vue'
import LongSelect from './LongSelect.vue'
import RenderItemTree from './RenderItemTree.vue'

export interface Kind {
  control: Component
  /** The property that takes the value, and the event that reports a new one: those of the standard controls, when absent. */
  binding?: [property: string, event: string]
  /** Usual settings, which a field's `attrs` may change. */
  usual?: Record<string, unknown>
  /** Settings that make the type what it is. */
  fixed?: Record<string, unknown>
  /** Shows a placeholder. */
  asks?: boolean
  /** Opens a list to choose from. */
  opens?: boolean
  /** The property that takes the options, and whether the control also gets the field's `props`, which name their members. */
  options?: 'options' | 'data'
  named?: boolean
}

/** Nobody sees blanks around a text, but rules would count them. */
const text: Kind = { control: ElInput, asks: true, fixed: { modelModifiers: { trim: true } } }
const read = (parser: (text: string) => string) => ({ parser, formatter: (text: string) => text })
const phone: Kind = { ...text, fixed: read(readPhone) }
/** Blanks don't count as characters. The count never goes beyond the limit, since the control would cut the text there: a rule refuses what is too long. */
const code: Kind = { ...text, fixed: { ...read(readCode), maxlength: 18, showWordLimit: true, countGraphemes: (text: string) => Math.min(ungrouped(text).length, 18) } }
const choice = { options: 'options', named: true } as const
const wide = { style: 'width: 100%' }
/** Who chooses days without times means the whole days. */
const wholeDays = [new Date(2000, 0, 1), new Date(2000, 0, 1, 23, 59, 59)]
const ends = { rangeSeparator: '至', startPlaceholder: '开始时间', endPlaceholder: '结束时间' }

const date = (type: DateType): Kind => ({ control: DateControl, asks: true, fixed: { type, ...wide } })
const dates = (type: DateType): Kind => ({ control: DateControl, usual: ends, fixed: { type, ...wide } })

/** Every type of control: what draws it, and how. */
export const kinds: Partial<Record<string, Kind>> & Record<Exclude<ControlType, 'text' | 'component'>, Kind> = {
  'input': text,
  'phone': phone,
  'mobile': phone,
  'landline': phone,
  'credit-code': code,
  'id-card': code,
  'password': { ...text, fixed: { type: 'password' } },
  'textarea': { ...text, usual: { rows: 4 }, fixed: { type: 'textarea' } },
  'email': { control: VmoEmailInput, binding: ['value', 'input'], asks: true },
  'bank-input': { control: VmoBankInput, binding: ['value', 'input'], asks: true },
  'input-number': { control: VmoInputNumber, binding: ['num', 'input'], asks: true },

  'select': { control: ElSelect, ...choice, asks: true, opens: true },
  'long-select': { control: LongSelect, ...choice, asks: true, opens: true },
  'cascader': { control: ElCascader, options: 'options', asks: true, opens: true, fixed: wide },
  'tree': { control: RenderItemTree, binding: ['value', 'input'], options: 'data' },
  'radio-group': { control: ElRadioGroup, ...choice },
  'checkbox-group': { control: ElCheckboxGroup, ...choice },
  'checkbox-button-group': { control: ElCheckboxGroup, ...choice, fixed: { type: 'button' } },
  'checkbox': { control: ElCheckbox },
  'switch': { control: LhSwitch, binding: ['value', 'input'] },

  'date': date('date'),
  'datetime': date('datetime'),
  'year': date('year'),
  'month': date('month'),
  'time': date('time'),
  'daterange': dates('daterange'),
  'datetotimerange': dates('daterange'),
  'datetimerange': { ...dates('datetimerange'), usual: { ...ends, defaultTime: wholeDays } },
  'timerange': dates('timerange'),
}
