import { ElMessage } from 'element-plus'
import { cleanHtml } from '../html/clean-html'

/** The pictures on the clipboard, if it holds nothing else. Spreadsheets and slides add a picture to copied cells and words. */
export function picturesAlone(clipboard: DataTransfer | null): File[] {
  const pictures = [...clipboard?.files ?? []].filter(({ type }) => type.startsWith('image/'))
  if (!clipboard || !pictures.length) return []
  const text = onlyNamesPictures(clipboard) ? '' : clipboard.getData('text/plain')
  const { body } = new DOMParser().parseFromString(clipboard.getData('text/html') || text, 'text/html')
  const holdsMore = body.textContent.trim() || body.querySelector('td, th') || body.querySelectorAll('img').length > pictures.length
  return holdsMore ? [] : pictures
}

/** Whether the clipboard's text only names its pictures: a Mac adds the names of copied files, a line each, without suffixes if it hides these. */
function onlyNamesPictures(clipboard: DataTransfer): boolean {
  const files = [...clipboard.files]
  const names = files.map(({ name }) => name.normalize()).flatMap(name => [name, name.replace(/(?!^)\.[^.]*$/, '')])
  const lines = clipboard.getData('text/plain').normalize().trim().split(/[\r\n]+/)
  return files.every(({ type }) => type.startsWith('image/')) && lines.every(line => names.includes(line))
}

/** Markup from elsewhere, without the pictures that nobody else could see. */
export function cleanPasted(html: string): string {
  const box = document.createElement('template')
  box.innerHTML = cleanHtml(html)
  // Office and chat programs name pictures by places on their user's disk, which clean markup no longer has.
  const lost = box.content.querySelectorAll('img:not([src])')
  for (const picture of lost) {
    const line = picture.closest('p, div')
    picture.remove()
    if (!line?.textContent.trim() && !line?.querySelector('img, table')) line?.remove()
  }
  if (lost.length) ElMessage.warning({ message: '有图片粘贴失败，请逐张选中复制后再粘贴', grouping: true })
  // With line breaks around the markup, the editor would put its first paragraph into the one that is being written.
  return box.innerHTML.replace(/^\s*\n\s*|\s*\n\s*$/g, '')
}
