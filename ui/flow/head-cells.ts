import type { Id } from '@/contract/envelope'
import type { PersonalProjectDetail, ProjectDetail } from '@/contract/projects/project'

/** A project of either edition, as far as it is known. */
export type ShownProject = Partial<ProjectDetail & PersonalProjectDetail & { instId: Id }>

export interface HeadCell {
  label: string
  /** Some are drawn as more than text: people, and what opens a page or a dialog (head/HeadCell.vue). */
  prop: keyof ShownProject
  unit?: string
}

/** What the heads of both editions tell. */
export const headCells = {
  creator: { label: '项目创建人', prop: 'creatorName' },
  code: { label: '招标编号', prop: 'projCode' },
  budget: { label: '招标控制价', prop: 'secBudget', unit: '万元' },
  city: { label: '发布城市', prop: 'cityName' },
  notice: { label: '招标公告', prop: 'bidNoticeSrcUrl' },
  owner: { label: '招标单位', prop: 'ownerName' },
  ownerLink: { label: '招标单位联系人', prop: 'ownerLinkName' },
  ownerPhone: { label: '招标单位联系方式', prop: 'ownerLinkPhone' },
  qualifications: { label: '资质要求', prop: 'qualifVo' },
} satisfies Record<string, HeadCell>

const { creator, code, budget, city, notice, owner, ownerLink, ownerPhone, qualifications } = headCells

/** Column by column. */
export const enterpriseCells: HeadCell[][] = [
  [{ label: '项目负责人', prop: 'headRealName' }, { label: '投标小组', prop: 'groupUserName' }, { label: '项目成员', prop: 'projUsers' }, creator],
  [code, budget, city, notice],
  [owner, ownerLink, ownerPhone, qualifications],
]
