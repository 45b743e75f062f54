import type { ProfileServices } from './profile'

export interface PlatformServices extends ProfileServices {}
