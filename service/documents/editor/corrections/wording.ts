import type { Corrections } from './correction'

export const units: Corrections = {
  'Widths would be in inches': [{
    place: '$_=e=>Math.round(e/1440*100)/100,yz=e=>$_(e).toLocaleString(void 0,{maximumFractionDigits:2}),bz=e=>Math.round(e*1440)',
    instead: '$_=corrected.toCentimetres,yz=e=>String($_(e)),bz=corrected.fromCentimetres',
  }, {
    place: 'function Of(e){return Math.round(e/1440*100)/100}function VC(e){return Math.round(e*1440)}',
    instead: 'const Of=corrected.toCentimetres,VC=corrected.fromCentimetres;',
  }, {
    place: 'onBlur:()=>E("headerDistanceTwips",s)}),jsx("span",{className:"docx-hf-chrome__unit",children:"in"',
    instead: 'onBlur:()=>E("headerDistanceTwips",s)}),jsx("span",{className:"docx-hf-chrome__unit",children:"厘米"',
  }, {
    place: 'onBlur:()=>E("footerDistanceTwips",d)}),jsx("span",{className:"docx-hf-chrome__unit",children:"in"',
    instead: 'onBlur:()=>E("footerDistanceTwips",d)}),jsx("span",{className:"docx-hf-chrome__unit",children:"厘米"',
  }],
}

const TWIPS_PER_CENTIMETRE = 1440 / 2.54
export const toCentimetres = (twips: number): number => Math.round(twips / TWIPS_PER_CENTIMETRE * 100) / 100
export const fromCentimetres = (width: number): number => Math.round(width * TWIPS_PER_CENTIMETRE)

export const labels: Corrections = {
  '第 1 页 共 2 页 would be 1 of 2': [{
    place: '[...t("PAGE"),n=>I3(n,T3),...t("NUMPAGES")]',
    instead: '[n=>I3(n,"第 "),...t("PAGE"),n=>I3(n," 页 共 "),...t("NUMPAGES"),n=>I3(n," 页")]',
  }, {
    place: '"PAGE_X_OF_Y"?1+T3.length+1:1',
    instead: '"PAGE_X_OF_Y"?"第 1 页 共 2 页".length:1',
  }, {
    place: '(t==="PAGE_X_OF_Y"?6:1)',
    instead: '(t==="PAGE_X_OF_Y"?"第 1 页 共 2 页".length:1)',
  }],
  'All marks of a page\'s number would share a run, and not all programs show a number then': [{
    given: 'let a=A3(t.field);return t.revision?',
    place: 'rv(e,o,t.offset,a,n)}case "deleteText"',
    instead: 'qh(e,o,t.offset,a.map(l=>({kind:"run",namespaceUri:O,localName:"r",prefix:"w",namespaceBindings:[],attributes:[],'
      + 'children:[...Qk(e,o,q(o).segments.find(d=>d.end>=t.offset)?.end??t.offset,()=>""),l(()=>"")]})),n)}case "deleteText"',
  }],
  'Some hints would be in English': [{
    given: 'function localizeDisabledReason(reason, t) {',
    place: 'return key ? t(key) : reason;',
    instead: 'return key ? t(key) : reason === "nothing is selected" ? "请先选择内容" : t("disabledReason.unavailable");',
  }],
}
