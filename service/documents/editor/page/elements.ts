/**
 * Builds an element in one call; properties are assigned, not set as attributes, and strings
 * become text, never markup.
 */
export function element<Name extends keyof HTMLElementTagNameMap>(name: Name, properties: Partial<HTMLElementTagNameMap[Name]>, ...children: (Node | string)[]) {
  const made = Object.assign(document.createElement(name), properties)
  made.append(...children)
  return made
}

export const button = (textContent: string, onclick: () => unknown) => element('button', { type: 'button', textContent, onclick })
