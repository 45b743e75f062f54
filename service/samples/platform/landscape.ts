/** [top of the sky, horizon, farthest hills, nearest hills] */
export type Palette = readonly [string, string, string, string]

/**
 * Colours must be written as # and six hex digits, because mix reads them by position.
 */
export const palettes: Palette[] = [
  ['#5c92fb', '#c3dbff', '#a5c1f6', '#2f52b0'],
  ['#2c8f9e', '#cdeee4', '#9bd3ca', '#0f5560'],
  ['#f08a5d', '#ffe3b8', '#e9a98a', '#5b3a63'],
  ['#10193f', '#47609c', '#3d5590', '#0a1030'],
  ['#7cc08d', '#eef7d6', '#b5dba6', '#2c6b46'],
  ['#8a77c9', '#f6d7e0', '#c3b0df', '#43356f'],
  ['#7e97ad', '#e6edf1', '#bccbd6', '#3b5266'],
  ['#d9a441', '#fff0cc', '#e6c583', '#7a4a1f'],
]

/**
 * The Scene type comes from this list, and drawings must have an entry for each member, so a new
 * scene doesn't compile until it is drawn.
 */
export const scenes = ['crane', 'bridge', 'skyline', 'turbines'] as const
export type Scene = (typeof scenes)[number]

/**
 * Must be at least 2, since the shade of a layer is found by dividing by LAYERS - 1.
 */
const LAYERS = 5

/** A drawing of hills with something built among them; `seed` varies it, and the same values draw the same picture. */
export function landscape([top, horizon, far, near]: Palette, scene: Scene, seed: number, width = 1920, height = 1080): string {
  const layers = Array.from({ length: LAYERS }, (_, index) => {
    // Layer 0 has the far colour, layer 4 the near one, and layer 2 is halfway at 2 / 4 = 0.5.
    const colour = mix(far, near, index / (LAYERS - 1))
    // Nearer crests lie lower: at a height of 1080 their levels go from 540 down to about 994.
    // Seed and index shift the phase, so the layers don't run in parallel.
    const crest = ridge(width, height * (0.5 + index * 0.105), height * 0.05, seed * 7 + index * 3)
    // The two farthest layers stay plain. The others repeat their crest seven times, each 1.8 % of
    // the height further down, in a lighter shade.
    const contours = index < 2 ? '' : Array.from({ length: 7 }, (_, line) =>
      `<path d="${crest}" transform="translate(0 ${(line + 1) * height * 0.018})" fill="none" stroke="${mix(colour, '#ffffff', 0.22)}" stroke-opacity=".5"/>`).join('')
    // The crest ends at the right edge; from there the outline goes down, back to the left edge
    // and closes, which fills all below it.
    return `<path d="${crest}V${height}H0Z" fill="${colour}"/>${contours}`
  })
  // The seed picks one of four places, from 0.62 to 0.83 of the width. Drawings are sized for a
  // height of 1080, hence the scale.
  const built = `<g transform="translate(${width * (0.62 + (seed % 4) * 0.07)} ${height * 0.6}) scale(${height / 1080})">${drawings[scene](mix(far, near, 0.32))}</g>`
  const light = `<circle cx="${width * (0.16 + (seed % 5) * 0.13)}" cy="${height * 0.22}" r="${height * 0.055}" fill="#fff" fill-opacity=".45"/>`
  // Later shapes cover earlier ones: the building comes after the farthest hills and before the
  // other four layers, which hide its feet.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" preserveAspectRatio="xMidYMid slice">`
    + `<linearGradient id="sky" x2="0" y2="1"><stop stop-color="${top}"/><stop offset=".6" stop-color="${horizon}"/></linearGradient>`
    + `<path d="M0 0H${width}V${height}H0Z" fill="url(#sky)"/>${light}${layers[0]}${built}${layers.slice(1).join('')}</svg>`
}

/** A smooth line from edge to edge, with slopes at its points taken from their neighbours. */
function ridge(width: number, level: number, swing: number, phase: number): string {
  const step = width / 12
  const at = (index: number) => level + swing * (Math.sin(index * 0.9 + phase) + 0.6 * Math.sin(index * 0.43 + phase * 1.7))
  const curves = Array.from({ length: 12 }, (_, index) => {
    // A sixth of the difference between both neighbours is a third of the slope there, just what a
    // control point a third of a step away needs. Neighbouring curves share that slope, so no kink
    // shows. At the edges this asks for points -1 and 13, which the formula gives as well.
    const lean = (point: number) => (at(point + 1) - at(point - 1)) / 6
    const ends = [[index + 1 / 3, at(index) + lean(index)], [index + 2 / 3, at(index + 1) - lean(index + 1)], [index + 1, at(index + 1)]]
    return ends.map(([x, y]) => `${Math.round(x * step)} ${Math.round(y)}`).join(' ')
  })
  return `M0 ${Math.round(at(0))}C${curves.join(' ')}`
}

/** Each drawing stands on the origin, is about 300 high, and has feet that the hills before it hide. */
const drawings: Record<Scene, (colour: string) => string> = {
  crane: colour => `<g fill="none" stroke="${colour}" stroke-width="5"><path d="M0 120V-300h16V120M0-270l16 18-16 18 16 18-16 18 16 18-16 18 16 18-16 18 16 18-16 18 16 18-16 18M-80-296h280M8-330l-88 34M8-330l192 34M8-330v34M160-296v80"/></g><path d="M-80-296h26v24h-26ZM148-216h24v14h-24ZM60-190h96V120H60ZM170-130h70V120h-70ZM-120-90h76V120h-76Z" fill="${colour}"/>`,
  // The ropes leave each pylon on both sides: rope 1 starts at -198 and lands 126 away, rope 5
  // starts at -150 and lands 30 away.
  bridge: colour => `<path d="M-900 10h1800v14h-1800ZM-150-210h14V120h-14ZM136-210h14V120h-14Z" fill="${colour}"/><g stroke="${colour}" stroke-width="3">${[-143, 143].flatMap(pylon => [1, 2, 3, 4, 5].flatMap(rope => [-1, 1].map(side => `<path d="M${pylon} ${-210 + rope * 12}L${pylon + side * (150 - rope * 24)} 10"/>`))).join('')}</g>`,
  skyline: colour => `<path d="M-260 120v-210h70v-90h80v60h46v-140h16v-40h8v40h16v140h40v-100h90v140h44v-70h80V120Z" fill="${colour}"/>`,
  // Each pair is a turbine's place and size. Its three blades are one shape turned by 120 degrees
  // about the hub, 240 above the foot.
  turbines: colour => [[-200, 0.8], [0, 1], [190, 0.7]].map(([x, size]) =>
    `<g transform="translate(${x} 30) scale(${size})" fill="${colour}"><path d="M-5 120L-2-240h4L5 120Z"/>${[10, 130, 250].map(turn => `<path d="M-4 0L0-120 4 0Z" transform="translate(0 -240) rotate(${turn})"/>`).join('')}</g>`).join(''),
}

/**
 * Mixes red, green and blue separately; share 0 gives the first colour and 1 the second. Black and
 * white at 0.22 give 255 * 0.22 ≈ 56, so #383838. Padding keeps values below 16 at two digits.
 */
function mix(one: string, other: string, share: number): string {
  const channel = (colour: string, place: number) => Number.parseInt(colour.slice(place, place + 2), 16)
  return `#${[1, 3, 5].map(place =>
    Math.round(channel(one, place) * (1 - share) + channel(other, place) * share).toString(16).padStart(2, '0')).join('')}`
}

/** The first page of a document, as its preview. */
export function sheet(title: string, lines: string[]): string {
  // Lines are cut after 24 characters to stay on the page. Three fit above the grey bars, at 190,
  // 234 and 278; a fourth at 322 would run into them.
  const rows = lines.map((line, index) => `<text x="60" y="${190 + index * 44}" font-size="20">${line.slice(0, 24)}</text>`).join('')
  // Bars stand in for the remaining text; every fourth is short, like the end of a paragraph.
  const rest = Array.from({ length: 12 }, (_, index) => `<path d="M60 ${300 + index * 38}h${index % 4 === 3 ? 260 : 480}" stroke="#d5dbe5" stroke-width="12"/>`).join('')
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 600 848"><path d="M0 0h600v848H0Z" fill="#fff"/>`
    + `<g fill="#2b3445" font-family="sans-serif"><text x="300" y="110" font-size="30" text-anchor="middle">${title}</text>${rows}</g>${rest}</svg>`
}
