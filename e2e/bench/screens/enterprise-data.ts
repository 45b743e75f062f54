import type { Screen } from '../screens'

export const screens: Screen[] = [
  { address: '/workbench/enterprise-info?type=projectPersonnel', list: '/lh-bidctr/uws/ent/user/mgr/do_user_query' },
]
