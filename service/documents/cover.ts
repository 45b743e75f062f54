/**
 * Draws a title on a page as SVG and returns it as a data URL, so that the picture needs no stored
 * file.
 */
const LINE = 8

/** The picture of a template: a bid document's front page with its title. */
export function coverOf(title: string): { url: string } {
  // Twenty characters give lines of 8, 8 and 4; from the 25th on they are dropped. An empty title
  // matches nothing and gives no lines.
  const lines = [...title].slice(0, LINE * 3).join('').match(new RegExp(`.{1,${LINE}}`, 'gu')) ?? []
  const text = lines.map((line, index) => `<tspan x="105" dy="${index ? 24 : 0}">${line.replace(/[&<]/g, sign => `&#${sign.charCodeAt(0)};`)}</tspan>`)
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 210 297" font-family="sans-serif" text-anchor="middle">
<path fill="#fff" d="M0 0h210v297H0z"/><path fill="#3450ff" d="M0 0h210v6H0z"/>
<text x="105" y="92" fill="#262626" font-size="17" font-weight="600">${text.join('')}</text>
<path stroke="#aeb9ff" d="M75 182h60"/><text x="105" y="208" fill="#595959" font-size="12">投 标 文 件</text></svg>`
  return { url: `data:image/svg+xml,${encodeURIComponent(svg)}` }
}
