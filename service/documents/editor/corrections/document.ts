/** A Word document as the editor's library reads it, or an element in it. */
export interface Part { kind: string, id?: string, localName?: string, attributes?: readonly { localName: string, value: string }[], children?: readonly Part[] }

export interface Place { paragraphId: string, offset: number }
/**
 * The head may stand before the anchor, so whoever needs the two in order has to sort them.
 */
export interface Range { anchor: Place, head: Place }

export const childOf = ({ children = [] }: Part, name: string) => children.find(({ localName }) => localName === name)
export const attributeOf = (part: Part | undefined, name: string) => part?.attributes?.find(({ localName }) => localName === name)?.value
/**
 * A missing attribute counts as 0, and one that is no number gives NaN.
 */
export const valueOf = (part: Part, name: string) => Number(attributeOf(part, name) ?? 0)
export const sum = (numbers: readonly number[]) => numbers.reduce((total, each) => total + each, 0)

/**
 * Word keeps the properties of a section in its last paragraph, except for the document's last
 * section.
 */
export function endsSection(line: Part): boolean {
  const look = childOf(line, 'pPr')
  return !!look && !!childOf(look, 'sectPr')
}
