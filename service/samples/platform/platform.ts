/*
 * Runs the platform's sample steps one after another on the same store. Wallpapers and a shared
 * set of pictures are drawn first, and the ids of those pictures are handed to the steps that need
 * covers.
 */
import type { Samples } from '../samples'
import { sampleAgreements } from './agreements'
import { sampleContent } from './content'
import { sampleExports } from './exports'
import { sampleHeadlines } from './headlines'
import { landscape, palettes, scenes } from './landscape'
import { sampleLibrary } from './library'
import { sampleMarket } from './market'
import { samplePersonal } from './personal'

export function samplePlatform(samples: Samples) {
  const pictures = draw(samples, 12, 640, 400)
  for (const fileId of draw(samples, 32, 1920, 1080))
    samples.store.wallpapers.put({ id: samples.nextId(), fileId, clientType: 1, status: 1 })

  sampleContent(samples, pictures)
  sampleAgreements(samples)
  sampleHeadlines(samples, pictures)
  sampleLibrary(samples, pictures)
  sampleExports(samples, pictures)
  sampleMarket(samples)
  // Stays last, since it reads the wallpapers, headlines, resource types and products stored
  // above.
  samplePersonal(samples)
}

/** Drawings that take every palette in turn, each time with another scene. */
function draw({ files }: Samples, count: number, width: number, height: number): number[] {
  return Array.from({ length: count }, (_, index) => {
    // Each full round of palettes moves the scene on by one. With four of each, drawing 4 would
    // return to palette 0 but take scene 5 % 4 = 1.
    const scene = scenes[(index + Math.floor(index / palettes.length)) % scenes.length]
    return files.add(Buffer.from(landscape(palettes[index % palettes.length], scene, index, width, height)), `图片${index + 1}.svg`).fileId
  })
}
