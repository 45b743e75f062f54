/*
 * Merges the platform's service maps into one type, so that a path alone leads to its request and
 * reply types.
 */
import type { ContentServices } from './content'
import type { ExportServices } from './exports'
import type { HeadlineServices } from './headlines'
import type { MarketServices } from './market'
import type { MemoServices } from './memos'
import type { MessageServices } from './messages'
import type { ProfileServices } from './profile'
import type { ReferenceServices } from './reference'
import type { ResourceServices } from './resources'
import type { UploadServices } from './uploads'
import type { WallpaperServices } from './wallpapers'

/**
 * A new service map takes effect only once it is listed here. Two maps that give one path
 * different types fail to compile.
 */
export interface PlatformServices extends ProfileServices,
  WallpaperServices,
  MemoServices,
  MessageServices,
  UploadServices,
  ReferenceServices,
  ContentServices,
  HeadlineServices,
  ResourceServices,
  ExportServices,
  MarketServices {}
