import type { Corrections } from './correction'
import type { Place } from './document'

export const copiedNumbers: Corrections = {
  '一、 and （一） would arrive in other programs as 1., and in chats not at all': [{
    place: 'function ub(e,t,n,r,o,i=Ue,a){',
    instead: 'function ub(e,t,n,r,o,i=Ue,a,number){',
  }, {
    place: 'f=s(t.paragraphId,i(e,t.paragraphId).slice(t.offset),t.offset);',
    instead: 'f=(number?.(t.paragraphId)??"")+s(t.paragraphId,i(e,t.paragraphId).slice(t.offset),t.offset);',
  }, {
    given: 'function ub(e,t,n,r,o,i=Ue,a){',
    place: 'f+=y+s(g,p===u.length-1',
    instead: 'f+=y+(number?.(g)??"")+s(g,p===u.length-1',
  }, {
    place: 'v=t.part(),k=y(ub(e.layout(),x,w,e.paragraphOrder(),',
    instead: 'v=t.part(),number=corrected.numbersBefore(e.layout().pages.flatMap(O=>[...Xa(O)]),x,w),k=y(ub(e.layout(),x,w,e.paragraphOrder(),',
  }, {
    place: 'g&&v?O=>DK(v,O):void 0)),E=e.storyScope();',
    instead: 'g&&v?O=>DK(v,O):void 0,number)),E=e.storyScope();',
  }, {
    place: 'cellRectangle:false,coverage:C,pkg:t.currentPackage()})',
    instead: 'cellRectangle:false,coverage:C,pkg:t.currentPackage(),number})',
  }, {
    place: 'o=rD(t.package)',
    instead: 'o=rD(t.package,e.number)',
  }, {
    place: 'noteBody:null},s=hp(a,r.children)',
    instead: 'noteBody:null,number:t},s=hp(a,r.children)',
  }, {
    place: 'y=RK(e,tv(e.styles,b));y?d(p,y):(c(),r+=eD(e,p,{asListItem:false},s));',
    instead: 'y=RK(e,tv(e.styles,b)),number=y?e.number?.(p.id):void 0;'
      + 'y&&corrected.isOfList(number)?d(p,y):(c(),r+=corrected.withNumber(eD(e,p,{asListItem:false},s),number));',
  }],
}

interface Fragment { paragraphId: string, marker?: { text: string, numFmt: string } }

/** What stands before a copied paragraph as its number. Nothing where only a part of it was copied. */
export function numbersBefore(fragments: readonly Fragment[], from: Place, to: Place): (paragraphId: string) => string | undefined {
  const numbers = new Map(fragments.flatMap(({ paragraphId, marker }) =>
    marker && marker.numFmt !== 'bullet' ? [[paragraphId, /[、）①-⒇]$/.test(marker.text) ? marker.text : `${marker.text} `]] : []))
  if (numbers.has(from.paragraphId) && (from.offset || from.paragraphId === to.paragraphId)) numbers.set(from.paragraphId, '')
  return paragraphId => numbers.get(paragraphId)
}

/** Whether other programs number it alike. */
export const isOfList = (number?: string): boolean => number === undefined || /^\w+\. $/.test(number)

export const withNumber = (paragraph: string, number = ''): string => paragraph.replace(/^<[^>]*>/, tag => `${tag}${number}`)
