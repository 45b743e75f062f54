/*
 * Checks that addMembers matches ids as strings: the picked '1' is the present 1, so only person 3
 * is added.
 */
import { expect, it } from 'vitest'
import { addMembers, toMember } from './members'

it('adds new people behind the present members, who keep their place and role', () => {
  const members = [2, 1].map(userId => toMember({ userId, realName: `成员${userId}`, avatar: {}, bidRoleName: '主管' }))
  const picked = [{ id: 3, label: '新成员' }, { id: '1', label: '成员1' }]
  expect(addMembers(members, picked)).toEqual([...members, picked[0]])
})
