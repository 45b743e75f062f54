import { uniqBy } from 'lodash-es'
import type { OrgTreeNode } from '@/contract/companies/departments'
import type { ProjectMember } from '@/contract/projects/project'

/** A member of a project or a bid group, in the form in which the picker takes and returns people. Newly picked ones have no role yet. */
export type Member = OrgTreeNode & { bidRoleName?: string }

export const toMember = ({ userId, realName, avatar, bidRoleName }: ProjectMember): Member =>
  ({ id: userId, label: realName, headUrl: avatar, bidRoleName })

/** Adds newly picked people. Present members stay even if the picker doesn't return them: each has a button to be removed. */
export const addMembers = (members: readonly Member[], picked: readonly Member[]): Member[] =>
  uniqBy([...members, ...picked], ({ id }) => String(id))
