import type { Corrections } from './correction'

export const pastedPictures: Corrections = {
  'The pictures within a text from Word would be lost without a word': [{
    place: '$event.clipboardData?.getData("text/html")??"";',
    instead: '$event.clipboardData?corrected.withPictures($event.clipboardData,$hasText):"";',
  }, {
    place: '$address.length>$projection.maxImageBytes*2)return;let $embedded=$dataAddress.exec($address);if(!$embedded)return;',
    instead: '$address.length>$projection.maxImageBytes*2)return;let $embedded=$dataAddress.exec($address);if(!$embedded){$projection.isMissing||=$address.startsWith("file:");return}',
  }, {
    place: 'truncated:$result.projection.truncated}:$result}',
    instead: 'truncated:$result.projection.truncated,isMissing:$result.projection.isMissing}:$result}',
  }, {
    place: 'let $result=$read($html);if($result.ok&&$result.truncated',
    instead: 'let $result=$read($html);($result.ok?$result.isMissing:$html.includes(\'src="file:\'))&&corrected.missPicture();if($result.ok&&$result.truncated',
  }],
  'The pictures of a text from Word would be a third too large, and squeezed where they are cropped': [{
    place: 'return $isFromWord?$pixels/.75:$pixels}',
    instead: 'return $pixels}',
  }, {
    place: '<a:blip r:embed="${$picture}"/><a:srcRect/>',
    instead: '<a:blip r:embed="${$picture}"/><a:srcRect${corrected.cropOf($pastedImage)}/>',
  }],
  'A few photographs would be too large to be pasted with their text, or copied': [{
    place: '$longestHtml=4*1024*1024,…,$largestPicture=2*1024*1024',
    instead: '$longestHtml=2**28,…,$largestPicture=2**26',
  }, {
    place: '$largestCopy=12*1024*1024',
    instead: '$largestCopy=2**27',
  }, {
    place: '$largestCopy=16*1024*1024,$longestHtml=64*1024*1024',
    instead: '$largestCopy=2**27,$longestHtml=2**28',
  }, {
    place: 'var $largestPaste=16*1024*1024;',
    instead: 'var $largestPaste=2**27;',
  }],
}

/** Parts of a copied text whose pictures don't show in it: copies for other programs, and those of headers, footers and list bullets. */
const UNSEEN = /^(nonshppict|shprslt|listpicture|(header|footer)[lrf]?)$/

interface Picture {
  /** Missing if no browser shows pictures of its type. */
  address?: string
  crop: string
}

/** The pictures of a text that was copied as RTF, in their order, with addresses that a web page can show. */
function picturesIn(rtf: string): Picture[] {
  const pictures: Picture[] = []
  const groups: { isUnseen?: boolean, isPicture?: boolean, type?: string, lengths: Record<string, number> }[] = [{ lengths: {} }]
  const marks = /[{}]|\\(?:([a-z]+)(-?\d*) ?|[^a-z])/g
  let content = 0
  for (let mark = marks.exec(rtf); mark; mark = marks.exec(rtf)) {
    const [sign, word = '', value] = mark
    const group = groups.at(-1)!
    if (sign === '{') groups.push({ isUnseen: group.isUnseen, lengths: {} })
    else if (sign === '}') {
      if (group.isPicture && !group.isUnseen) {
        pictures.push({ address: group.type && asAddress(group.type, rtf.slice(content, mark.index)), crop: cropIn(group.lengths) })
      }
      if (groups.length > 1) groups.pop()
    } else if (word === 'pict') group.isPicture = true
    else if (word === 'pngblip' || word === 'jpegblip') group.type = `image/${word.slice(0, -4)}`
    else if (/^pic(crop|[wh]goal)/.test(word)) group.lengths[word] = Number(value)
    else if (word === 'bin') marks.lastIndex += Number(value)
    else if (UNSEEN.test(word)) group.isUnseen = true
    content = marks.lastIndex
  }
  return pictures
}

/** What Word cuts off a picture at its left, top, right and bottom, in thousandths of a percent. */
const cropIn = (lengths: Record<string, number>) =>
  [...'ltrb'].map((side, at) => Math.round((lengths[`piccrop${side}`] ?? 0) / lengths[at % 2 ? 'pichgoal' : 'picwgoal'] * 100_000) || 0).join(' ')

export const cropOf = (image: Element): string =>
  image.getAttribute('data-crop')?.split(' ', 4).map((cut, at) => ` ${'ltrb'[at]}="${Number(cut) || 0}"`).join('') ?? ''

function asAddress(type: string, digits: string): string | undefined {
  const bytes = Uint8Array as unknown as { fromHex: (digits: string) => { toBase64: () => string } }
  try {
    return `data:${type};base64,${bytes.fromHex(digits.replace(/\s+/g, '')).toBase64()}`
  } catch {
    return undefined
  }
}

/** A copied text with its pictures put in: Word names them by files on the user's disk, which no web page can read. */
export function withPictures(clipboard: DataTransfer, isText: (clipboard: DataTransfer) => boolean): string {
  // A picture alone is inserted from its file.
  if (clipboard.files.length && !isText(clipboard)) return ''
  const html = clipboard.getData('text/html')
  const images = /<img\b[^>]*>/g
  const named = html.match(images) ?? []
  if (!named.some(image => image.includes('src="file:'))) return html
  // Word also writes drawn shapes, such as arrows, as if they were pictures.
  const shapes = new Set(Array.from(html.matchAll(/<v:shape\b[^>]*?\sid="([^"]*)"(?:(?!<\/v:shape>)[^])*?<v:imagedata/g), ([, id]) => id))
  const isPicture = (image: string) => shapes.has(/\sv:shapes="([^"]*)"/.exec(image)?.[1] ?? '') || !image.includes('v:shapes=')
  const pictures = picturesIn(clipboard.getData('text/rtf'))
  if (named.filter(isPicture).length !== pictures.length) return html
  return html.replace(images, (image) => {
    const { address, crop } = isPicture(image) ? pictures.shift()! : {}
    return address ? image.replace(/\ssrc="[^"]*"/, ` src="${address}" data-crop="${crop}"`) : image
  })
}

/** Copied picture files may come with their names as text, which the library would paste in their place. */
export function pasteNamedPictures(editor: HTMLElement): void {
  editor.addEventListener('paste', (event) => {
    const { clipboardData: copied } = event
    const target = event.target as HTMLElement
    if (!target.isContentEditable || !copied || copied.getData('text/html') || !onlyNamesPictures(copied)) return
    event.preventDefault()
    event.stopPropagation()
    const clipboardData = new DataTransfer()
    for (const picture of copied.files) clipboardData.items.add(picture)
    target.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }))
  }, true)
}

/** A Mac copies files together with their names, a line each, and without the suffix where it hides that. */
function onlyNamesPictures(clipboard: DataTransfer): boolean {
  const files = [...clipboard.files]
  const names = files.map(({ name }) => name.normalize()).flatMap(name => [name, name.replace(/(?!^)\.[^.]*$/, '')])
  const lines = clipboard.getData('text/plain').normalize().trim().split(/[\r\n]+/)
  return files.every(({ type }) => type.startsWith('image/')) && lines.every(line => names.includes(line))
}

const MISSED = 'picture-missed'

export const missPicture = () => dispatchEvent(new Event(MISSED))

/** Returns a function that stops listening. */
export function onMissedPicture(tell: () => void): () => void {
  addEventListener(MISSED, tell)
  return () => removeEventListener(MISSED, tell)
}
