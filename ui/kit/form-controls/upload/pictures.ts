import { suffixOf } from '../../uploads/check-file'
import { UploadError } from '../../uploads/send-file'

/*
 * What may happen to a picture before it is sent. Each treatment has its own list of suffixes; other files pass
 * through as they are.
 */

export interface CompressSettings {
  /** MB; larger pictures are made smaller. 0 leaves all as they are. */
  compressLimitSize: number
  /** Longest side in pixels. */
  compressSize: number
  compressAccept: string
}

export interface WaterMarkConfig {
  fontSize?: number
  fontFamily?: string
  color?: string
  /** Pixels from the right edge to the end of the text, and from the bottom edge to its baseline. */
  offsetRight?: number
  offsetBottom?: number
}

export interface WaterMarkSettings {
  waterMarkText: string
  waterMarkAccept: string
  waterMarkConfig: WaterMarkConfig
}

const MB = 1024 * 1024

export const isListed = (file: File, suffixes: string) => suffixes.split(',').includes(suffixOf(file.name))

const isTooLarge = (file: File, { compressLimitSize, compressAccept }: CompressSettings) =>
  compressLimitSize > 0 && file.size / MB > compressLimitSize && isListed(file, compressAccept)

/** Makes a large picture smaller here; the result is a PNG under the old name. */
export async function useFrontCompress(file: File, settings: CompressSettings): Promise<File> {
  if (!isTooLarge(file, settings)) return file
  const picture = await decode(file)
  const longest = Math.max(picture.width, picture.height)
  // A very long and narrow picture keeps at least one row of pixels.
  const fit = (side: number) => Math.max(1, Math.round(side * Math.min(longest, settings.compressSize) / longest))
  const canvas = new OffscreenCanvas(fit(picture.width), fit(picture.height))
  canvas.getContext('2d')?.drawImage(picture, 0, 0, canvas.width, canvas.height)
  return encode(canvas, file.name, 'image/png')
}

/** The fields of the upload that ask the service to make a large picture smaller. */
export function useBackCompress(file: File, settings: CompressSettings): object {
  return isTooLarge(file, settings) ? { isCompress: 1, maxSizeKb: settings.compressLimitSize * 1024 } : {}
}

/** Writes one line of text into the lower right corner. */
export async function createWaterMark(file: File, { waterMarkText, waterMarkAccept, waterMarkConfig }: WaterMarkSettings): Promise<File> {
  if (!isListed(file, waterMarkAccept)) return file
  const {
    fontSize = 16, fontFamily = 'Source Han Sans CN, Helvetica Neue, Helvetica, PingFang SC', color = '#ffffff', offsetRight = 15, offsetBottom = 15,
  } = waterMarkConfig
  const picture = await decode(file)
  const { width, height } = picture
  const canvas = new OffscreenCanvas(width, height)
  const pen = canvas.getContext('2d')
  if (pen) {
    pen.drawImage(picture, 0, 0)
    pen.font = `${fontSize}px ${fontFamily}`
    pen.fillStyle = color
    pen.textAlign = 'right'
    pen.fillText(waterMarkText, width - offsetRight, height - offsetBottom)
  }
  return encode(canvas, file.name, suffixOf(file.name) === '.png' ? 'image/png' : 'image/jpeg')
}

async function decode(file: File): Promise<ImageBitmap> {
  try {
    return await createImageBitmap(file)
  } catch {
    throw new UploadError('图片无法识别，上传失败')
  }
}

async function encode(canvas: OffscreenCanvas, name: string, type: string): Promise<File> {
  return new File([await canvas.convertToBlob({ type })], name, { type })
}
