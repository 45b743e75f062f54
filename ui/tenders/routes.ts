/*
 * Lists the screens under `/national-bid`, each with a path segment, a name, a title and its view.
 * The views stand in functions that call `import()`, so evaluating this table doesn't yet load any
 * of them.
 */
import { screen, type Routes } from '@/ui/core/router/entries'

export const routes: Routes = {
  '/national-bid': [
    screen('index', 'NationalBidIndex', '招标项目库', () => import('./library/NationalBidIndex.vue')),
    screen('bid-detail', 'NationalBidDetailBid', '标讯详情', () => import('./notice/NationalBidDetailBid.vue'), { record: 'id' }),
    screen('enterprise-detail', 'NationalBidEnterpriseDetail', '企业详情', () => import('./bodies/enterprise/NationalBidEnterpriseDetail.vue')),
    screen('center-detail', 'NationalBidCenterDetail', '交易中心详情', () => import('./bodies/centre/NationalBidCenterDetail.vue')),
    screen('collect-robot', 'NationalBidCollectRobot', '收标机器人', () => import('./robot/CollectRobot.vue'), { icon: 'bid-receiving-robot' }),
  ],
}
