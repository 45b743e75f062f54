import type { Corrections } from './correction'

export const pastedPictures: Corrections = {
  'The pictures within a text from Word would be lost without a word': [{
    given: 'let a=xh(i.clipboardData),',
    place: 's=i.clipboardData?.getData("text/html")??"";',
    instead: 's=i.clipboardData?corrected.withPictures(i.clipboardData,O5):"";',
  }, {
    place: 'let i=X6.exec(o);if(!i)return;',
    instead: 'let i=X6.exec(o);if(!i){n.isMissing||=o.startsWith("file:");return}',
  }, {
    place: 'imageCount:n.projection.imageCount,truncated:n.projection.truncated}:n}',
    instead: 'imageCount:n.projection.imageCount,truncated:n.projection.truncated,isMissing:n.projection.isMissing}:n}',
  }, {
    place: 'let i=uT(r);if(i.ok&&i.truncated',
    instead: 'let i=uT(r);(i.ok?i.isMissing:r.includes(\'src="file:\'))&&corrected.missPicture();if(i.ok&&i.truncated',
  }],
  'A few photographs would be too large to be pasted with their text, or copied': [{
    place: 'f5=4*1024*1024',
    instead: 'f5=2**28',
  }, {
    place: 'g5=2*1024*1024',
    instead: 'g5=2**26',
  }, {
    place: 'AK=12*1024*1024',
    instead: 'AK=2**27',
  }, {
    place: 'y6=16*1024*1024,cR=64*1024*1024',
    instead: 'y6=2**27,cR=2**28',
  }, {
    place: 'rc=16*1024*1024',
    instead: 'rc=2**27',
  }],
}

/** What Word puts there for other programs, or besides the text. */
const UNSEEN = /^(nonshppict|shprslt|listpicture|(header|footer)[lrf]?)$/

/** The pictures of a clipboard's RTF, in their order, for a page. Nothing stands for one that no page shows. */
function picturesIn(rtf: string): (string | undefined)[] {
  const pictures: (string | undefined)[] = []
  const groups: { isUnseen?: boolean, isPicture?: boolean, type?: string }[] = [{}]
  const marks = /[{}]|\\(?:([a-z]+)(-?\d*) ?|[^a-z])/g
  let content = 0
  for (let mark = marks.exec(rtf); mark; mark = marks.exec(rtf)) {
    const [sign, word = '', value] = mark
    const group = groups.at(-1)!
    if (sign === '{') groups.push({ isUnseen: group.isUnseen })
    else if (sign === '}') {
      if (group.isPicture && !group.isUnseen) pictures.push(group.type && asAddress(group.type, rtf.slice(content, mark.index)))
      if (groups.length > 1) groups.pop()
    } else if (word === 'pict') group.isPicture = true
    else if (word === 'pngblip' || word === 'jpegblip') group.type = `image/${word.slice(0, -4)}`
    else if (word === 'bin') marks.lastIndex += Number(value)
    else if (UNSEEN.test(word)) group.isUnseen = true
    content = marks.lastIndex
  }
  return pictures
}

function asAddress(type: string, digits: string): string | undefined {
  const bytes = Uint8Array as unknown as { fromHex: (digits: string) => { toBase64: () => string } }
  try {
    return `data:${type};base64,${bytes.fromHex(digits.replace(/\s+/g, '')).toBase64()}`
  } catch {
    return undefined
  }
}

/** A copied text with the pictures that it names by places on its user's disk, where no page can read them. */
export function withPictures(clipboard: DataTransfer, isText: (clipboard: DataTransfer) => boolean): string {
  // A picture alone is inserted from its file.
  if (clipboard.files.length && !isText(clipboard)) return ''
  const html = clipboard.getData('text/html')
  const images = /<img\b[^>]*>/g
  const named = html.match(images) ?? []
  if (!named.some(image => image.includes('src="file:'))) return html
  // Word names the shapes that are drawn there, too, as if they were pictures.
  const shapes = new Set(Array.from(html.matchAll(/<v:shape\b[^>]*?\sid="([^"]*)"(?:(?!<\/v:shape>)[^])*?<v:imagedata/g), ([, id]) => id))
  const isPicture = (image: string) => shapes.has(/\sv:shapes="([^"]*)"/.exec(image)?.[1] ?? '') || !image.includes('v:shapes=')
  const pictures = picturesIn(clipboard.getData('text/rtf'))
  if (named.filter(isPicture).length !== pictures.length) return html
  return html.replace(images, image => isPicture(image) ? image.replace(/(?<=\ssrc=")[^"]*/, former => pictures.shift() ?? former) : image)
}

const MISSED = 'picture-missed'

export const missPicture = () => dispatchEvent(new Event(MISSED))

/** Answers how to end that. */
export function onMissedPicture(tell: () => void): () => void {
  addEventListener(MISSED, tell)
  return () => removeEventListener(MISSED, tell)
}
