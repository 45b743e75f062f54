type Facts = readonly (readonly [label: string, fact: string])[]

/** A scan of a plain certificate. Those that name a company's qualifications are wider than high. */
export function drawCertificate(holder: string, name: string, number?: string, wide = false): string {
  const facts: Facts = [['持证人', holder], ...number ? [['证书编号', number] as const] : []]
  return draw(name, '经审核，持证人符合规定的条件，特发此证。', facts, '签发单位', wide ? [960, 700] : [700, 960])
}

/** A scan of any other paper of a company. */
export function drawPaper(company: string, name: string): string {
  return draw(name, '本件为复印样本，内容以原件为准。', [['单位名称', company]], '单位盖章', [700, 960])
}

/** A long name is written smaller. */
function draw(name: string, sentence: string, facts: Facts, signature: string, [width, height]: [number, number]): string {
  return `<svg xmlns="http://www.w3.org/2000/svg" xml:lang="zh-CN" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}"><path d="M0 0h${width}v${height}H0Z" fill="#fcf8ec"/>`
    + frame(16, '#8f4a3d') + frame(32, '#dcbcb0')
    + `<g font-family="serif" text-anchor="middle"><text x="${width / 2}" y="155" fill="#7a2e26" font-size="${Math.min(48, 560 / name.length)}" font-weight="bold">${name}</text>`
    + `<text x="${width / 2}" y="256" fill="#2b2b2b" font-size="23">${sentence}</text></g><g font-family="sans-serif" font-size="18">`
    + facts.map(([label, fact], line) => `<text x="88" y="${336 + line * 38}" fill="#8a6d3b">${label}</text><text x="196" y="${336 + line * 38}" fill="#222">${fact}</text>`).join('')
    + `<g transform="translate(${width - 152} ${height - 160})"><text x="-60" y="2" fill="#222">${signature}</text><g fill="#d2584f" text-anchor="middle"><circle r="64" fill="none" stroke="#d2584f" stroke-width="4"/>`
    + '<text y="12" font-size="38">★</text><text y="42" font-size="15">样本</text></g></g></g></svg>'

  /** Its lines are 8 pixels wide and stand at multiples of 8, as a JPEG divides pictures: others would make filled documents much larger. */
  function frame(at: number, fill: string): string {
    const [right, bottom] = [width, height].map(side => Math.ceil(side / 8) * 8 - at)
    return `<path fill="${fill}" fill-rule="evenodd" d="M${at} ${at}H${right}V${bottom}H${at}ZM${at + 8} ${at + 8}H${right - 8}V${bottom - 8}H${at + 8}Z"/>`
  }
}
