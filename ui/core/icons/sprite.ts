const ID = 'icon-sprite'
const SVG = 'http://www.w3.org/2000/svg'

/** Puts every icon into the page, where `SvgIcon` finds it by its name. The drawings load by themselves. */
export async function insertIconSprite(): Promise<void> {
  const { default: symbols } = await import('virtual:icon-sprite')
  const sprite = document.getElementById(ID) ?? document.createElementNS(SVG, 'svg')
  sprite.id = ID
  sprite.setAttribute('style', 'position: absolute; width: 0; height: 0')
  sprite.setAttribute('aria-hidden', 'true')
  sprite.innerHTML = symbols
  document.body.insertBefore(sprite, document.body.lastChild)
}
