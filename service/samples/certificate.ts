/** A scan of a plain certificate. A long name is written smaller. */
export function drawCertificate(holder: string, name: string, number?: string): string {
  const facts = [['持证人', holder], ...number ? [['证书编号', number]] : []]
  return `<svg xmlns="http://www.w3.org/2000/svg" xml:lang="zh-CN" viewBox="0 0 700 960" width="700" height="960"><path d="M0 0h700v960H0Z" fill="#fcf8ec"/>`
    + frame(16, '#8f4a3d') + frame(32, '#dcbcb0')
    + `<g font-family="serif" text-anchor="middle"><text x="350" y="155" fill="#7a2e26" font-size="${Math.min(48, 560 / name.length)}" font-weight="bold">${name}</text>`
    + `<text x="350" y="256" fill="#2b2b2b" font-size="23">经审核，持证人符合规定的条件，特发此证。</text></g><g font-family="sans-serif" font-size="18">`
    + facts.map(([label, fact], line) => `<text x="88" y="${336 + line * 38}" fill="#8a6d3b">${label}</text><text x="196" y="${336 + line * 38}" fill="#222">${fact}</text>`).join('')
    + `<text x="488" y="802" fill="#222">签发单位</text><g fill="#d2584f" text-anchor="middle"><circle cx="548" cy="800" r="64" fill="none" stroke="#d2584f" stroke-width="4"/>`
    + `<text x="548" y="812" font-size="38">★</text><text x="548" y="842" font-size="15">样本</text></g></g></svg>`
}

/** Eight wide and at a multiple of it, as a JPEG divides pictures: any other line makes filled documents much larger. */
function frame(at: number, fill: string): string {
  const [right, bottom] = [704 - at, 960 - at]
  return `<path fill="${fill}" fill-rule="evenodd" d="M${at} ${at}H${right}V${bottom}H${at}ZM${at + 8} ${at + 8}H${right - 8}V${bottom - 8}H${at + 8}Z"/>`
}
