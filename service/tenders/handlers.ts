/*
 * Merges the handler tables of the tender features into one, keyed by path. If two tables held the
 * same path, the later spread would win.
 */
import type { TenderServices } from '@/contract/tenders/services'
import type { Handlers } from '../engine/gateway'
import { centres } from './centres'
import { dictionaries } from './dictionaries'
import { enterprises } from './enterprises'
import { notices } from './notices/notices'
import { ownNotices } from './notices/own'
import { robot } from './robot/robot'

export const tenderHandlers: Handlers<keyof TenderServices> = {
  ...dictionaries,
  ...notices,
  ...ownNotices,
  ...enterprises,
  ...centres,
  ...robot,
}
