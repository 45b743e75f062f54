/** The tags that describe shapes and pictures, in Word's present and former format. */
const SHAPE = /<(?:wp:docPr|\w+:cNvPr|v:\w+)(?: [\w:.-]+="[^"]*")+/g

/** Programs write into a picture's description from which file on whose disk it was taken, and a PDF of the bid would tell it, too. */
export function withoutDescriptions(xml: string): string {
  return xml.replace(SHAPE, shape => shape.replace(/ (?:descr|title|alt|o:title)="[^"]*"/g, '').replace(/ name="[^"]*"/, ' name=""'))
}
