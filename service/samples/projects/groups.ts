/*
 * Creates the bidding teams through the group service and returns their new ids by team key. The
 * table gives people by real name; these are turned into user ids and keys when a group is
 * created. Step codes come from the flow template and are joined to the executors by position, so
 * both lists must keep the same order and length.
 */
import { stepKinds } from '../../projects/flow/steps'
import { flowTemplates } from '../../projects/groups/flow-templates'
import { mainCompany, mainMembers } from '../people'
import type { Samples } from '../samples'

interface Team {
  name: string
  summary: string
  flow: number
  leader: string
  /** Who does each step of the flow, in its order; "" where every manager may audit. */
  executors: string[]
}

/**
 * Flow 101 is given eight executors here, 102 seven and 103 five. The satisfies check keeps the
 * literal keys, from which TeamName is derived.
 */
export const teams = {
  municipal: {
    name: '市政项目投标组', summary: '负责市政道路、管网与桥梁项目', flow: 101, leader: '吴清和',
    executors: ['陈知行', '郑书瑶', '吴清和', '林若澄', '沈怀瑾', '董思源', '唐映雪', '许望舒'],
  },
  housing: {
    name: '房建项目投标组', summary: '负责学校、医院与住宅项目，审核由各位主管共同承担', flow: 101, leader: '林若澄',
    executors: ['曹向阳', '萧远山', '', '林若澄', '韩予安', '', '冯千里', '卢承泽'],
  },
  urgent: {
    name: '快速响应组', summary: '工期紧张的项目，不做分析与测算', flow: 103, leader: '傅云舟',
    executors: ['周以宁', '邓嘉树', '傅云舟', '袁乐知', '程晚晴'],
  },
  own: {
    name: '重点项目专班', summary: '周以宁直接负责的重点项目，从分析到开标一人到底', flow: 101, leader: '周以宁',
    executors: Array<string>(8).fill('周以宁'),
  },
  landscape: {
    name: '园林项目投标组', summary: '新成立，尚无项目', flow: 102, leader: '吴清和',
    executors: ['陈知行', '程晚晴', '林若澄', '沈怀瑾', '吴清和', '唐映雪', '许望舒'],
  },
} satisfies Record<string, Team>

export type TeamName = keyof typeof teams

/** The steps of the team's flow with who does each. */
export function stepsOf(team: TeamName): [code: number, executor: string][] {
  const { flow, executors } = teams[team]
  return flowTemplates.find(({ tpltSnsId }) => tpltSnsId === flow)!.steps.map((code, index) => [code, executors[index]])
}

export async function sampleGroups(samples: Samples): Promise<Record<TeamName, number>> {
  const { entId } = mainCompany(samples)
  // Leaders and executors are looked up by real name, so each must match a member exactly; of two
  // members with one name, the later would win.
  const people = new Map(mainMembers(samples).map(member => [member.realName, member]))
  const key = (name: string) => `${entId}_${people.get(name)!.userId}`
  const groups = {} as Record<TeamName, number>
  for (const team of Object.keys(teams) as TeamName[]) {
    const { name, summary, flow, leader, executors } = teams[team]
    // Blank executors are left out of both the member list and the step map. The set removes
    // repeats: the eight equal names of the own team become one member key.
    await samples.act('/lh-bidctr/uws/ent/user_group/create', {
      groupName: name,
      groupSummary: summary,
      leaderUserKey: key(leader),
      groupUserKeyList: [...new Set(executors.filter(Boolean))].map(key),
      flowTpltSnsId: flow,
      flowNodeClaimUsersMap: Object.fromEntries(stepsOf(team).filter(([, who]) => who).map(([code, who]) =>
        [stepKinds.find(kind => kind.code === code)!.node, [{ userId: people.get(who)!.userId, userKey: key(who), realName: who, avatar: {} }]])),
    }, { userId: people.get('周以宁')!.userId, sessionId: 0 })
    // The id is found by group name, so no two groups may share one.
    groups[team] = samples.store.bidGroups.find(group => group.groupName === name)!.groupId
  }
  return groups
}
