import { chunk } from 'lodash-es'

/** The size and the distance of lines in points, the full-width characters in a line, and the lines on a page. */
const [SIZE, LEADING, LINE, LINES] = [12, 22, 39, 32]

/** A plain PDF. It brings no font along: every reader has one for Chinese. */
export function writePdf(title: string, paragraphs: readonly string[]): Buffer {
  const pages = chunk(['', ...paragraphs.flatMap(wrap)], LINES)
  const firstPage = 6
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    `<</Type/Pages/Count ${pages.length}/Kids[${pages.map((_, index) => `${firstPage + index * 2} 0 R`).join(' ')}]>>`,
    '<</Type/Font/Subtype/Type0/BaseFont/STSong-Light/Encoding/UniGB-UTF16-H/DescendantFonts[4 0 R]>>',
    '<</Type/Font/Subtype/CIDFontType0/BaseFont/STSong-Light/DW 1000/W[1 95 500 814 907 500]/FontDescriptor 5 0 R'
    + '/CIDSystemInfo<</Registry(Adobe)/Ordering(GB1)/Supplement 4>>>>',
    '<</Type/FontDescriptor/FontName/STSong-Light/Flags 6/FontBBox[-25 -254 1000 880]/ItalicAngle 0/Ascent 880/Descent -120/CapHeight 880/StemV 93>>',
    ...pages.flatMap((lines, index) => {
      const heading = index ? '' : `/F 18 Tf ${shown(title)} `
      const text = `BT 60 770 Td ${LEADING} TL ${heading}/F ${SIZE} Tf ${lines.map(line => `T* ${shown(line)}`).join(' ')} ET`
      return [
        `<</Type/Page/Parent 2 0 R/MediaBox[0 0 595 842]/Contents ${firstPage + index * 2 + 1} 0 R/Resources<</Font<</F 3 0 R>>>>>>`,
        `<</Length ${text.length}>>stream\n${text}\nendstream`,
      ]
    }),
  ]
  let file = '%PDF-1.4\n'
  const places = objects.map((object, index) => {
    const place = file.length
    file += `${index + 1} 0 obj\n${object}\nendobj\n`
    return `${String(place).padStart(10, '0')} 00000 n \n`
  })
  return Buffer.from(`${file}xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join('')}`
    + `trailer\n<</Size ${objects.length + 1}/Root 1 0 R>>\nstartxref\n${file.length}\n%%EOF\n`)
}

function shown(text: string): string {
  return `<${Buffer.from(text, 'utf16le').swap16().toString('hex')}> Tj`
}

/** The first line is indented by two characters; a mark that ends a phrase never begins a line. */
function wrap(paragraph: string): string[] {
  const lines = ['']
  let width = 0
  for (const sign of `\u3000\u3000${paragraph}`) {
    width += sign > '\xff' ? 1 : 0.5
    if (width > LINE && !'，。；：、）'.includes(sign)) {
      lines.push('')
      width = 1
    }
    lines[lines.length - 1] += sign
  }
  return lines
}
