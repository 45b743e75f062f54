/*
 * Turns a short text into a small grey PNG that a person can read. Signs are looked up as pen
 * strokes, turned and shifted at random, and painted as darkness from 0 to 1 into one shared array
 * of pixels. Stray lines go into the same array, which is then mapped to grey bytes and packed
 * into PNG chunks. Text to draw must consist of keys of the glyph table, since another sign has no
 * strokes to split.
 */
import { randomInt } from 'node:crypto'
import { crc32, deflateSync } from 'node:zlib'

const WIDTH = 200
const HEIGHT = 72

/**
 * Strokes on a grid of 4 by 6, each point as its two digits. Signs that people take for one another
 * (0 and O, 1 and I, 5 and S) are left out.
 */
const glyphs: Record<string, string> = {
  2: '01 10 30 41 42 06 46',
  3: '01 10 30 41 42 33 23,33 44 45 36 16 05',
  4: '36 30 04 44',
  6: '31 20 10 01 05 16 36 45 44 33 13 04',
  7: '00 40 16',
  8: '13 02 01 10 30 41 42 33 13 04 05 16 36 45 44 33',
  9: '42 33 13 02 01 10 30 41 45 36 16',
  A: '06 20 46,14 34',
  C: '41 30 10 01 05 16 36 45',
  E: '40 00 06 46,03 33',
  F: '40 00 06,03 33',
  H: '00 06,40 46,03 43',
  K: '00 06,40 03 46',
  M: '06 00 23 40 46',
  N: '06 00 46 40',
  P: '06 00 30 41 42 33 03',
  R: '06 00 30 41 42 33 03,23 46',
  T: '00 40,20 26',
  U: '00 05 16 36 45 40',
  W: '00 16 22 36 40',
  X: '00 46,40 06',
  Y: '00 23 40,23 26',
}

type Point = [number, number]
type Stroke = [from: Point, to: Point]

export function randomText(length = 4): string {
  const signs = Object.keys(glyphs)
  return Array.from({ length }, () => signs[randomInt(signs.length)]).join('')
}

/** The text as a PNG: every sign a little turned and moved, with thin lines across. */
export function drawText(text: string): Buffer {
  const ink = new Float32Array(WIDTH * HEIGHT)
  // Four signs give cells of 50 pixels with centres at 25, 75, 125 and 175; a longer text narrows
  // the cells but not the signs, so they would begin to overlap.
  const cell = WIDTH / text.length
  for (const [index, sign] of [...text].entries())
    for (const stroke of place(glyphs[sign], cell * (index + 0.5))) paint(ink, stroke, 2.6, 1)
  for (let line = 0; line < 4; line++) paint(ink, [[0, randomInt(HEIGHT)], [WIDTH, randomInt(HEIGHT)]], 0.5, 0.45)
  return png(ink)
}

function place(glyph: string, centre: number): Stroke[] {
  // The upper bound of randomInt is exclusive, so this gives -0.25 to 0.25 radians, and the drop
  // below -5 to 5 pixels.
  const turn = randomInt(-25, 26) / 100
  const drop = randomInt(-5, 6)
  const at = ([x, y]: string): Point => {
    // Grid point 2,3 is the middle of the sign, so it turns about its own centre; at 7 pixels a
    // step it measures 28 by 42.
    const [across, down] = [(Number(x) - 2) * 7, (Number(y) - 3) * 7]
    return [
      centre + across * Math.cos(turn) - down * Math.sin(turn),
      HEIGHT / 2 + drop + across * Math.sin(turn) + down * Math.cos(turn),
    ]
  }
  // A comma lifts the pen: T, '00 40,20 26', becomes two separate strokes.
  return glyph.split(',').flatMap((line) => {
    const points = line.split(' ').map(at)
    return points.slice(1).map((point, index): Stroke => [points[index], point])
  })
}

/** Darkens the pixels under a stroke with round ends; its edge is soft. */
function paint(ink: Float32Array, [[x1, y1], [x2, y2]]: Stroke, halfWidth: number, dark: number) {
  const [dx, dy, reach] = [x2 - x1, y2 - y1, halfWidth + 1]
  const inside = (value: number, size: number) => Math.min(size, Math.max(0, Math.round(value)))
  for (let y = inside(Math.min(y1, y2) - reach, HEIGHT); y < inside(Math.max(y1, y2) + reach, HEIGHT); y++) {
    for (let x = inside(Math.min(x1, x2) - reach, WIDTH); x < inside(Math.max(x1, x2) + reach, WIDTH); x++) {
      // The nearest point of the stroke, as a share of its length held to 0 to 1, which makes the
      // ends round. Both ends must differ, or this divides zero by zero and NaN reaches the ink.
      const along = Math.min(1, Math.max(0, ((x - x1) * dx + (y - y1) * dy) / (dx * dx + dy * dy)))
      const distance = Math.hypot(x - x1 - along * dx, y - y1 - along * dy)
      // With a half width of 2.6, cover is full up to 2.1 pixels away and fades to none at 3.1.
      const cover = Math.min(1, Math.max(0, halfWidth + 0.5 - distance)) * dark
      // The darker value wins instead of a sum, so crossing strokes stay within 1 and a faint line
      // cannot lighten a sign.
      ink[y * WIDTH + x] = Math.max(ink[y * WIDTH + x], cover)
    }
  }
}

/** Grey, eight bits a pixel; each row begins with its filter, 0. */
function png(ink: Float32Array): Buffer {
  const header = Buffer.alloc(13)
  header.writeUInt32BE(WIDTH, 0)
  header.writeUInt32BE(HEIGHT, 4)
  header[8] = 8
  const rows = Buffer.alloc((WIDTH + 1) * HEIGHT)
  // Skips one filter byte per row: pixel 200, the first of the second row, lands in byte 202.
  // Blank paper becomes 250 and full ink 45.
  ink.forEach((dark, index) => { rows[index + Math.floor(index / WIDTH) + 1] = Math.round(250 - dark * 205) })
  return Buffer.concat([
    Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    chunk('IHDR', header), chunk('IDAT', deflateSync(rows)), chunk('IEND', Buffer.alloc(0)),
  ])
}

function chunk(type: string, data: Buffer): Buffer {
  const body = Buffer.concat([Buffer.from(type, 'latin1'), data])
  const length = Buffer.alloc(4)
  // The length counts the data alone, while the checksum below covers the type as well.
  length.writeUInt32BE(data.length)
  const sum = Buffer.alloc(4)
  sum.writeUInt32BE(crc32(body))
  return Buffer.concat([length, body, sum])
}
