import type { Nothing } from '../envelope'
import type { NoticeKind } from './notices'

/** The rule that the user sets. Its codes for scope and matching are not those of the notice search. */
export interface RobotRule {
  cfgName: string
  projCityList: string[]
  projCenterList: string[]
  companyQualifTypeList: { nodeShowName: string, nodeVal: string }[]
  /** 1 any of the qualifications, 2 all of them. */
  qualifTypeFlag: number
  projKeywordsList: string[]
  /** 1 full text, 2 title. */
  searchScope: number
  /** 1 fuzzy, 2 exact. */
  ifLike: number
  bidFlowStepStatus: NoticeKind[]
  projTypeList: string[]
  /** 1 paused, 2 running. */
  ifStop: number
  pushTimeList: string[]
  /** 1 on, 2 off. */
  phonePushFlag: number
  emailPushFlag: number
}

export interface RobotConfiguration extends RobotRule {
  /** A rule has been saved. */
  ifConfig: boolean
  /** The most keywords that a rule may hold. */
  keywordNum: number
  bindPhone: string
  bindEmail: string
}

export interface RobotCounts {
  todayNum: number
  yesterdayNum: number
  /** Notices of the last seven days that the user hasn't opened. */
  unreadNum: number
}

export interface RobotServices {
  '/lh-bidctr/uws/ent_bsi/ent_proj_subscribe_cfg/do_cfg_get': { request: Nothing, reply: RobotConfiguration }
  /** Push settings are saved without `subscribeRule`, a rule with an empty `subscribeRule`. */
  '/lh-bidctr/uws/ent_bsi/ent_proj_subscribe_cfg/do_cfg_edit': {
    request: { subscribeCfg: Partial<RobotConfiguration>, subscribeRule?: Nothing }
    reply: Nothing
  }
  '/lh-bidctr/uws/proj/project_inf/do_subscribe_robot_proj_num': { request: Nothing, reply: RobotCounts }
}
