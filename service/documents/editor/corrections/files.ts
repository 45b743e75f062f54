import type { Corrections } from './correction'

export const compression: Corrections = {
  'Each save would compress all scans anew, which makes them no smaller': [{
    place: 'if(e.length<=Ld)return deflateSync(e);',
    instead: 'if(e.length<=Ld||packed)return deflateSync(e,{level:packed?0:6});',
  }, {
    place: 'function*yq(e){',
    instead: 'function*yq(e,packed){',
  }, {
    place: 'x=yield*n(m);i.push({name:f',
    instead: 'x=yield*n(m,/\\.(?:jpe?g|png|gif)$/i.test(u));i.push({name:f',
  }],
}
