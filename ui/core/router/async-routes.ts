import type { RouteRecordRaw } from 'vue-router'
import { appStore, main } from './tables/common'
import { dev } from './tables/dev'
import { enterprise } from './tables/enterprise'
import { footprints, headlines, resource } from './tables/info-hub'
import { nationalBid } from './tables/national-bid'
import { personWorkbench } from './tables/person-workbench'
import { team } from './tables/team'
import { workbench } from './tables/workbench'

/** Every screen inside the frame. The router learns them with the first user. */
export const asyncRoutes: RouteRecordRaw[] = [
  appStore, team, enterprise, nationalBid, headlines, footprints, dev, resource, workbench, personWorkbench, main,
  { path: '/:pathMatch(.*)*', redirect: '/404' },
]
