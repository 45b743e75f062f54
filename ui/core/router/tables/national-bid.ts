/*
 * Lists the tender screens. The guard lets `/national-bid/bid-detail` open without a sign-in and
 * compares the whole path, so a renamed `bid-detail` would need the same change there.
 */
import { group, screen, unbuilt } from '../entries'

export const nationalBid = group('/national-bid', { name: 'NationalBid', icon: 'national-bidding-information' }, [
  screen('index', 'NationalBidIndex', '招标项目库', unbuilt),
  screen('bid-detail', 'NationalBidDetailBid', '标讯详情', unbuilt),
  screen('enterprise-detail', 'NationalBidEnterpriseDetail', '企业详情', unbuilt),
  screen('center-detail', 'NationalBidCenterDetail', '交易中心详情', unbuilt),
  screen('collect-robot', 'NationalBidCollectRobot', '收标机器人', unbuilt, { icon: 'bid-receiving-robot' }),
])
