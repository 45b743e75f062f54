/*
 * Requests for skins, the user's collection and settings.
 */
import type { WallpaperQuery } from '@/contract/platform/wallpapers'
import { post } from '../request/post'

const skinList = post('/lh-comp/pws/confctr/skin/list')
/**
 * The spread comes last, so a caller's `clientType: 2` replaces the default 1.
 */
export const getSkinList = (query?: WallpaperQuery) => skinList({ clientType: 1, ...query })

export const getSkinCollection = post('/lh-comp/uws/confctr/skin/collects')
export const skinOperation = post('/lh-comp/uws/confctr/skin/handle')
export const getSkinSettings = post('/lh-comp/uws/confctr/config')
