/*
 * Tells how large the things on a desktop are, who gets them and in what order they fill a new
 * one. `componentConfigMap` starts with the applications as one-cell tiles, and its later entries
 * override earlier ones. Saved pages hold its keys, so a key that is taken out of it turns into a
 * free cell on desktops that had it.
 */
import type { Edition } from '@/contract/platform/profile'
import { VERSION_ENT, VERSION_PERSONAL } from '@/ui/core/constants/editions'
import { isCompanyDataEditor } from '@/ui/core/utils/roles'
import { applications, type ApplicationKey } from '../tiles/applications'

export interface Widget {
  /** How many cells the widget covers. */
  col: number
  /**
   * It is 1 for all widgets below, and `rowsOf` relies on that: it adds up `col` alone, while
   * `cellsOf` multiplies both.
   */
  row: number
  /** Whether the user has the widget; everybody has it, when absent. */
  shownTo?: () => boolean
  /** Only builds for tests and development have the widget. */
  isDev?: boolean
}

export type WidgetKey = ApplicationKey | 'weather' | 'deskVersion' | 'seat-1'

/** A free cell. */
export const SEAT = 'seat-1'

/**
 * Many keys share this one object, so an entry that differs spreads it into a copy.
 */
const tile: Widget = { col: 1, row: 1 }
/**
 * The cast is needed because `Object.keys` and `Object.fromEntries` know the keys only as strings.
 */
const tiles = Object.fromEntries(Object.keys(applications).map(key => [key, tile])) as Record<ApplicationKey, Widget>

/** Everything that can stand on a desktop. */
export const componentConfigMap: Record<WidgetKey, Widget> = {
  ...tiles,
  'weather': { col: 3, row: 1 },
  'deskVersion': { col: 2, row: 1 },
  'seat-1': tile,
  'enterpriseInformation': { ...tile, shownTo: isCompanyDataEditor },
  'dev': { ...tile, isDev: true },
}

/**
 * These cover 29 of the 32 cells of a page. A widget added here also reaches saved desktops that
 * lack it, in the first gap large enough or on a new page in front.
 */
export const defaultEnterpriseOrder: WidgetKey[] = [
  'weather', 'deskVersion', 'nationalBiddingInformation', 'grainToutiao', 'indicatorWorkbench', 'resourceLibrary', 'bidReceivingRobot',
  'purchaseRecords', 'enterpriseInformation', 'biddingTeam', 'enterpriseCenter', 'projectExport', 'engineeringLegalAffairs', 'bidGhostwriting',
  'myTracks', 'processConfiguration', 'myFavorites', 'deerGrainCommunity', 'enterpriseResourceLibrary', 'onlineService', 'bidOpeningCalendar',
  'instantMessaging', 'projectManagement', 'applicationCenter', 'memorandum', 'statisticsBiddingProjects',
]

export const defaultPersonalOrder: WidgetKey[] = [
  'weather', 'deskVersion', 'personIndicatorWorkbench', 'bidReceivingRobot', 'resourceLibrary', 'grainToutiao', 'nationalBiddingInformation',
  'projectExport', 'purchaseRecords', 'personPnterpriseInformation', 'myFavorites', 'onlineService', 'myTracks', 'deerGrainCommunity',
  'bidGhostwriting', 'engineeringLegalAffairs', 'instantMessaging',
]

export const defaultOrders: Record<Edition, WidgetKey[]> = { [VERSION_PERSONAL]: defaultPersonalOrder, [VERSION_ENT]: defaultEnterpriseOrder }
