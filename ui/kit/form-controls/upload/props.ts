import type { CompressSettings, WaterMarkSettings } from './pictures'

export interface VmoUploadProps extends Partial<CompressSettings>, Partial<WaterMarkSettings> {
  /** Address of the file, for "single-picture" and "single-file". */
  value?: string
  /** The pictures for "multiple-picture". The control only reports changes to this list: its owner makes them. */
  multiValue?: string[]
  /** Name of the file, for "single-file". */
  fileName?: string
  /** Files to start the list with: name and address. A new list replaces all that is shown. */
  fileList?: { name?: string, url?: string }[]

  listType?: 'text' | 'picture' | 'picture-card' | 'single-picture' | 'single-file' | 'multiple-picture'
  /** Files can be dropped on an area, which also opens the file chooser. Each row then shows the kind of its file. */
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
  /** Which buttons a file has. `newPreview` opens it in a window of its own. */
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

  /** The address that takes the files is the gateway's, `baseUrl` and `uploadUrl`. Without the latter, `auth` chooses between two usual paths. */
  baseUrl?: string
  uploadUrl?: string
  auth?: boolean
  /** Put before the addresses of stored files. */
  baseFileUrl?: string
  appid?: string
  token?: boolean
  /** Added last, so that they replace other headers of the same name. */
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
