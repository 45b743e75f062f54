import type { PlatformServices } from '@/contract/platform/services'
import type { Handlers } from '../engine/gateway'
import { profile } from './profile'

export const platformHandlers: Handlers<keyof PlatformServices> = {
  ...profile,
}
