/*
 * Maps fixed keys to a label, a picture and, where there is one, the target of a click. The type
 * field decides how path is to be read, so checking it narrows path to a route, a dialog name or
 * the chat. Two helpers build the entries that lead to a screen or a site page, and the rest are
 * written out. The table is checked against the union without losing its literal keys, from which
 * the key type is then derived.
 */
import { SITE_URL } from '@/ui/core/settings'
import type { DesktopDialog } from '../desktopComponentRef'

interface Shown {
  label: string
  /** Picture in the asset store. */
  icon: string
}

/** What a click opens: a screen, a dialog of the desktop, a page of the maker's site, the service chat. */
type Target =
  | { type: 'link' | 'out', path: string }
  | { type: 'com', path: DesktopDialog }
  | { type: 'methods', path: 'customerService' }
  /** Not available yet. */
  | { type?: undefined, path?: undefined }

/**
 * An intersection with a union: each application has a label and an icon, and exactly one of the
 * targets. An entry with a path but no type is refused at compile time.
 */
export type Application = Shown & Target

/**
 * Without "as const" the type field would widen to string, and the entry would no longer fit the
 * union of targets.
 */
const link = (label: string, icon: string, path: string) => ({ label, icon, type: 'link', path } as const)
/**
 * The page has to begin with a slash if SITE_URL ends without one, since the two are joined as
 * they stand: '/product/tender-write' simply follows the site's address.
 */
const out = (label: string, icon: string, page: string) => ({ label, icon, type: 'out', path: SITE_URL + page } as const)

/** Saved desktops name the applications by these keys, odd spellings included. */
export const applications = {
  indicatorWorkbench: link('制标工作台', 'indicator-workbench', '/workbench/home'),
  personIndicatorWorkbench: link('制标工作台', 'indicator-workbench', '/person-workbench/home'),
  bidReceivingRobot: link('收标机器人', 'bid-receiving-robot', '/national-bid/collect-robot'),
  resourceLibrary: link('资源库', 'resource-library', '/resource/home/index'),
  grainToutiao: link('鹿禾头条', 'grain-toutiao', '/headlines/index'),
  nationalBiddingInformation: link('招标项目库', 'national-bidding-information', '/national-bid/index'),
  enterpriseCenter: link('企业中心', 'enterprise-center', '/enterprise/manage'),
  projectExport: link('项目导出', 'project-export', '/resource/export/index'),
  purchaseRecords: link('购买记录', 'purchase-records', '/resource/purchase-records/index'),
  dev: link('开发使用', 'app-dev', '/dev'),
  statisticsBiddingProjects: { label: '投标项目统计', icon: 'statistics-bidding-projects' },
  biddingTeam: link('投标小组', 'bidding-team', '/workbench/bidGroup'),
  processConfiguration: link('流程配置', 'process-configuration', '/workbench/flow-manage'),
  enterpriseInformation: link('企业资料', 'enterprise-information', '/workbench/enterprise-info'),
  personPnterpriseInformation: link('企业资料', 'enterprise-information', '/person-workbench/person/ent-info-list'),
  myFavorites: link('我的收藏', 'my-favorites', '/collection'),
  myTracks: link('我的足迹', 'my-tracks', '/footprint'),
  enterpriseResourceLibrary: link('企业资源库', 'enterprise-resource-library', '/resource/enterprise/index'),
  onlineService: { label: '在线客服', icon: 'online-service1', type: 'methods', path: 'customerService' },
  applicationCenter: { label: '应用中心', icon: 'application-center' },
  deerGrainCommunity: { label: '鹿禾社群', icon: 'deer-grain-community', type: 'com', path: 'community' },
  engineeringLegalAffairs: out('工程法务', 'engineering-legal-affairs', '/product/legal-affairs'),
  bidGhostwriting: out('标书代写', 'bid-ghostwriting', '/product/tender-write'),
  instantMessaging: { label: '即时通讯', icon: 'instant-messaging' },
  bidOpeningCalendar: { label: '开标日历', icon: 'bid-opening-calendar1' },
  memorandum: { label: '备忘录', icon: 'memorandum1', type: 'com', path: 'memorandum' },
  projectManagement: { label: '项目管理', icon: 'project-management' },
} as const satisfies Record<string, Application>

/**
 * Follows the table by itself: a new entry extends this type, and a renamed key breaks the code
 * that still uses the old one.
 */
export type ApplicationKey = keyof typeof applications
