import type { Id } from '@/contract/envelope'
import type { PersonalProjectDetail, ProjectDetail } from '@/contract/projects/project'

/** A project of either edition, of which anything may still be missing. */
export type ShownProject = Partial<ProjectDetail & PersonalProjectDetail & { instId: Id }>

export interface HeadCell {
  label: string
  /** The project's field with this fact. `head/HeadCell.vue` draws some as more than text: people, and links to a page or a dialog. */
  prop: keyof ShownProject
  unit?: string
}

/** The facts that the head of a project shows in both editions. */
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

/** The facts in the head of a project in the enterprise edition, column by column. */
export const enterpriseCells: HeadCell[][] = [
  [{ label: '项目负责人', prop: 'headRealName' }, { label: '投标小组', prop: 'groupUserName' }, { label: '项目成员', prop: 'projUsers' }, creator],
  [code, budget, city, notice],
  [owner, ownerLink, ownerPhone, qualifications],
]
