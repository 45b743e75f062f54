/*
 * Creates a new set of search filters on each call, made of single choices, ranges, regions and
 * categories. Most options hold short codes, which the readers defined here or in `ranges` turn
 * into what is sent once `getValue` is called. The keys are the names by which `searches` maps a
 * filter to the service's fields.
 */
import { readAmount } from '@/ui/kit/controls/amounts'
import { amountRanges, boundsOf, lastDays, wholeDays } from '../../ranges'
import type { Criterion, Option } from './criterion'
import { useCategories } from './useCategories'
import { useChoice } from './useChoice'
import { useRange, type Range } from './useRange'
import { useRegions } from './useRegions'

const all = { label: '全部', value: '' }
/**
 * An end that can't be read becomes `''`, while an amount of 0 becomes `'0'` and still counts as
 * set.
 */
const readAmounts = (own: Range) => own.map(typed => String(readAmount(typed, '万') ?? '')) as Range
/**
 * The check is needed because `Number('')` is 0, which would ask for a range of no days instead of
 * none.
 */
const daysOf = (chosen: string): Range => chosen ? lastDays(Number(chosen)) : ['', '']

const released: Option[] = [
  all,
  { label: '今日', value: '1' },
  { label: '近三天', value: '3' },
  { label: '近一周', value: '7' },
  { label: '近一月', value: '30' },
  { label: '近三月', value: '90' },
]
const opened: Option[] = [
  all,
  { label: '近一天', value: '1' },
  { label: '近三天', value: '3' },
  { label: '近一周', value: '7' },
  { label: '近一个月', value: '30' },
  { label: '近三个月', value: '90' },
  { label: '近半年', value: '180' },
  { label: '近一年', value: '365' },
]

/** All filters, in the order in which the chosen ones are listed. Each kind of search uses some of them, and the others keep their choice. */
export function useCriteria(categories: string[] = []) {
  // `location` and `project` offer only "全部" until their `load` has brought something. `scope` and
  // `match` start at `'1'` and return to it when cleared, and their label is empty then.
  return {
    releaseTime: useChoice('发布时间', released, { read: daysOf }),
    location: useRegions(),
    project: useCategories(categories),
    budget: useRange('项目金额', [all, ...amountRanges], {
      read: boundsOf, readOwn: readAmounts, words: own => readAmounts(own).map(amount => `${amount}万`).join('~'),
    }),
    openTime: useRange('开标时间', opened, { read: daysOf, readOwn: days => wholeDays(...days), words: days => days.join('~') }),
    contact: useChoice('联系方式', [all, { label: '有联系方式', value: '1' }, { label: '无联系方式', value: '2' }]),
    attachment: useChoice('有无附件', [all, { label: '有附件', value: '1' }, { label: '无附件', value: '2' }]),
    scope: useChoice('检索范围', [{ label: '标题', value: '1' }, { label: '全文', value: '2' }], { initial: '1' }),
    match: useChoice('检索模式', [{ label: '精确', value: '1' }, { label: '模糊', value: '2' }], { initial: '1' }),
    capital: useChoice('注册资本', amountRanges, { read: boundsOf }),
  } satisfies Record<string, Criterion>
}

export type Criteria = ReturnType<typeof useCriteria>
export type CriterionName = keyof Criteria
