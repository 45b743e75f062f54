import type { CompressSettings, WaterMarkSettings } from './pictures'

export interface VmoUploadProps extends Partial<CompressSettings>, Partial<WaterMarkSettings> {
  /** Address of the file that the single looks show. */
  value?: string
  /** Pictures of the look "multiple-picture", which the owner keeps. */
  multiValue?: string[]
  /** Name on the single file's line. */
  fileName?: string
  /** Files to start the list with: name and address. A new list replaces all that is shown. */
  fileList?: { name?: string, url?: string }[]

  listType?: 'text' | 'picture' | 'picture-card' | 'single-picture' | 'single-file' | 'multiple-picture'
  /** A drop area opens the chooser; the rows show what kind their file is of. */
  drag?: boolean
  dragHeight?: string
  /** The fixed description in the drop area. */
  showDes?: boolean
  showFileList?: boolean
  size?: 'mini' | 'small' | 'medium' | 'special' | ''
  tip?: string
  singleTitle?: string
  /** Looks of the picture tile: a business licence, and a team's picture. */
  special?: boolean
  teamType?: boolean
  /** What can be done with a file. `newPreview` opens it in a window of its own. */
  preview?: boolean
  newPreview?: boolean
  download?: boolean
  move?: boolean

  disabled?: boolean
  multiple?: boolean
  /** A selection that would make the list longer is refused as a whole, with the event `exceed`. */
  limit?: number
  /** Suffixes with their points, separated by commas. */
  accept?: string
  /** MB; 0 is no limit. */
  limitSize?: number

  /** The address: gateway, base, path. Without a path, `auth` chooses between two usual ones. */
  baseUrl?: string
  uploadUrl?: string
  auth?: boolean
  /** Stands before stored addresses. */
  baseFileUrl?: string
  appid?: string
  token?: boolean
  /** Go last, and replace others of their name. */
  otherHeaders?: Record<string, string>
  /** Send the file under a name made from the clock. */
  fixFileName?: boolean

  compress?: boolean
  /** Who makes large pictures smaller: the service, or this component before it sends them. */
  compressType?: 'back' | 'front'
  waterMark?: boolean
  /** Find out how long a video is, for the event `video-load`. */
  videoDuration?: boolean
  videoSuffixs?: string
}
