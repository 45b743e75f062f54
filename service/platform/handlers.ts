import type { ContentServices } from '@/contract/platform/content'
import type { ExportServices } from '@/contract/platform/exports'
import type { HeadlineServices } from '@/contract/platform/headlines'
import type { MarketServices } from '@/contract/platform/market'
import type { MemoServices } from '@/contract/platform/memos'
import type { ResourceServices } from '@/contract/platform/resources'
import type { PlatformServices } from '@/contract/platform/services'
import type { WallpaperServices } from '@/contract/platform/wallpapers'
import type { Handlers } from '../engine/gateway'
import { messages } from './messages'
import { profile } from './profile'
import { reference } from './reference/reference'
import { uploads } from './uploads'

/** Paths that the client can call and that get "unknown path" for now. The list only shrinks. */
export type PlatformUnanswered =
  | keyof WallpaperServices
  | keyof MemoServices
  | keyof ContentServices
  | keyof HeadlineServices
  | keyof ResourceServices
  | keyof ExportServices
  | keyof MarketServices
  | '/lh-comp/uws/persctr/feedback/do_pers_feed_back_save'

export const platformHandlers: Handlers<Exclude<keyof PlatformServices, PlatformUnanswered>> = {
  ...profile,
  ...messages,
  ...uploads,
  ...reference,
}
