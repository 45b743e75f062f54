/*
 * Describes past projects as a source of records for the bid's form, once for the company and once
 * for a person. Both get their rows from the same request and share their kinds and edit page, but
 * store different entries: the company's keeps an id with the chosen attachments, the person's is
 * the bare id. Hence only the company's list has a column for attachments.
 */
import { h } from 'vue'
import type { Achievement } from '@/contract/bid-data/achievements'
import type { PerformanceEntry } from '@/contract/documents/fill-data'
import type { Id } from '@/contract/envelope'
import { achievementKinds, attachmentLabels } from '@/ui/enterprise-data/kinds'
import { entAchievementList } from '@/ui/enterprise-data/requests'
import ItemTag from '../parts/ItemTag.vue'
import PaperTick from '../parts/PaperTick.vue'
import { toggled } from '../parts/toggled'
import type { RecordColumn, RecordSource } from '../records/source'
import { achievementColumns } from './columns'

const papersOf = (row: Achievement) => attachmentLabels.filter(({ field }) => row[field]?.length)

/** The attachments of a past project that go into the bid: ticked in the picker, and removed one by one afterwards. */
const papers = (picking: boolean): RecordColumn<Achievement, PerformanceEntry> => ({
  label: '项目附件', prop: 'attachmentList', attrs: { align: 'left', minWidth: 208, fixed: picking && 'right' },
  // The picker offers each attachment the project has, ticked or not. Elsewhere only the ticked
  // ones appear, so one that is removed there can be brought back only in the picker.
  cell({ row, entry }) {
    const toggle = (field: string) => entry.attachmentList = toggled(entry.attachmentList, field)
    return picking
      ? papersOf(row).map(({ field, label }) => h(PaperTick, { label, ticked: entry.attachmentList.includes(field), onClick: () => toggle(field) }))
      : papersOf(row).filter(({ field }) => entry.attachmentList.includes(field))
          .map(({ field, label }) => h(ItemTag, { label, showClose: true, onClose: () => toggle(field) }))
  },
})

const common = {
  kinds: [...achievementKinds],
  // Converted because the kinds serve as numeric keys, as in `achievementColumns`.
  kindOf: ({ buildBidType }: Achievement) => Number(buildBidType),
  edit: { label: '编辑企业业绩', page: 'achievement' as const },
}

export const achievements: RecordSource<Achievement, PerformanceEntry> = {
  ...common,
  title: '企业业绩',
  columns: (kind = 0, picking) => [...picking ? [] : [{ type: 'index' as const, width: 56 }], ...achievementColumns[kind], papers(picking)],
  ask: (folder, question, buildBidType) => entAchievementList(folder, { ...question, buildBidType }),
  idOf: ({ perfId }) => perfId,
  // A newly chosen project starts with all the attachments it has. Its `id` becomes the entry's
  // `perfId`, which `idOf` reads back.
  entryOf: row => ({ perfId: row.id, attachmentList: papersOf(row).map(({ field }) => field) }),
}

/** The past projects that a person has led. */
export const personalAchievements = (puId?: Id): RecordSource<Achievement, Id> => ({
  ...common,
  title: '个人业绩',
  unnumbered: true,
  columns: (kind = 0) => achievementColumns[kind],
  ask: (folder, question, buildBidType) => entAchievementList(folder, { ...question, buildBidType, puId }),
  idOf: id => id,
  entryOf: ({ id }) => id,
})
