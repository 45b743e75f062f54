/*
 * Joins the handlers of the platform's areas into one object, which the service's complete map
 * spreads in turn.
 */
import type { PlatformServices } from '@/contract/platform/services'
import type { Handlers } from '../engine/gateway'
import { content } from './content/content'
import { headlines } from './headlines'
import { market } from './market/market'
import { memos } from './memos'
import { messages } from './messages'
import { profile } from './profile'
import { reference } from './reference/reference'
import { exportFiles } from './resources/exports'
import { resources } from './resources/resources'
import { uploads } from './uploads'
import { wallpapers } from './wallpapers'

/**
 * If two areas had a handler for the same path, the one spread later would replace the other
 * without an error.
 */
export const platformHandlers: Handlers<keyof PlatformServices> = {
  ...profile,
  ...wallpapers,
  ...memos,
  ...messages,
  ...uploads,
  ...reference,
  ...content,
  ...headlines,
  ...resources,
  ...exportFiles,
  ...market,
}
