import { uniqBy } from 'lodash-es'
import type { OrgTreeNode } from '@/contract/companies/departments'
import type { ProjectMember } from '@/contract/projects/project'

/** A member of a project or a bid group, as the member picker takes and gives people. Who was just picked has no role yet. */
export type Member = OrgTreeNode & { bidRoleName?: string }

export const toMember = ({ userId, realName, avatar, bidRoleName }: ProjectMember): Member =>
  ({ id: userId, label: realName, headUrl: avatar, bidRoleName })

/** Who is there already stays as it is, also when the picker no longer names them: people leave by their own button. */
export const addMembers = (members: readonly Member[], picked: readonly Member[]): Member[] =>
  uniqBy([...members, ...picked], ({ id }) => String(id))
