import type { Corrections } from './correction'

export const drawnPictures: Corrections = {
  'A picture would be refused if its user wrote on while it was drawn once more, only to see whether it can be': [{
    place: '=$copyOf($picture);if(!…let $drawn=await $drawer.decode(…);if($drawn.pixelWidth!==$size.pixelWidth',
    instead: '=$copyOf($picture);if(!…let $drawn=corrected.isDrawn($picture)?$size:await $drawer.decode(…);if($drawn.pixelWidth!==$size.pixelWidth',
  }],
}

const drawn = new WeakSet<Uint8Array>()
export const isDrawn = (picture: Uint8Array): boolean => drawn.has(picture)

/**
 * A JPEG that says how its phone was held, or has a colour profile, is drawn anew, upright and in ordinary colours: office programs ignore both.
 * What can't be drawn is left to the library, which says what is wrong.
 */
export async function plainPicture(file: File): Promise<Uint8Array> {
  let picture = new Uint8Array(await file.arrayBuffer())
  const start = new TextDecoder('latin1').decode(picture.subarray(0, 64 * 1024))
  try {
    const image = await createImageBitmap(file)
    if (start.startsWith('\u00ff\u00d8') && /Exif|ICC_PROFILE|Adobe/.test(start)) {
      const canvas = new OffscreenCanvas(image.width, image.height)
      canvas.getContext('2d')!.drawImage(image, 0, 0)
      picture = new Uint8Array(await (await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.92 })).arrayBuffer())
    }
    image.close()
    drawn.add(picture)
  } catch {
    // What the browser can't draw is handed on as it came.
  }
  return picture
}
