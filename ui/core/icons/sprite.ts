const ID = 'icon-sprite'
const SVG = 'http://www.w3.org/2000/svg'

let complete = false

/** Puts every icon into the page, where `SvgIcon` finds it by its name. The drawings load as a file of their own. */
export async function insertIconSprite(): Promise<void> {
  const { default: symbols } = await import('virtual:icon-sprite')
  complete = true
  insert(symbols)
}

/** The few icons that the sign-in page shows, so that it needn't wait for the others. */
export async function insertFirstIcons(): Promise<void> {
  const { default: symbols } = await import('virtual:icon-sprite/first')
  if (!complete) insert(symbols)
}

function insert(symbols: string) {
  const sprite = document.getElementById(ID) ?? document.createElementNS(SVG, 'svg')
  sprite.id = ID
  sprite.setAttribute('style', 'position: absolute; width: 0; height: 0')
  sprite.setAttribute('aria-hidden', 'true')
  sprite.innerHTML = symbols
  document.body.insertBefore(sprite, document.body.lastChild)
}
