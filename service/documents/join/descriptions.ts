/** What shapes and pictures say of themselves, in the drawings of today and of old. */
const SHAPE = /<(?:wp:docPr|\w+:cNvPr|v:\w+)(?: [\w:.-]+="[^"]*")+/g

/** Programs write into descriptions which file on whose disk a picture was taken from, and a PDF tells it, too. */
export function withoutDescriptions(xml: string): string {
  return xml.replace(SHAPE, shape => shape.replace(/ (?:descr|title|alt|o:title)="[^"]*"/g, '').replace(/ name="[^"]*"/, ' name=""'))
}
