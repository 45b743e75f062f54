/*
 * Files whose names end in jpg, jpeg, png or gif go through deflateSync at level 0, which only
 * stores them; the first replacement passes the flag that the second needs.
 */
import type { Corrections } from './correction'

export const compression: Corrections = {
  'Each save would compress all scans anew, which makes them no smaller': [{
    place: 'for(let[$name,$file]of $files){…=yield*$compress($file);',
    instead: 'for(let[$name,$file]of $files){…=yield*$compress($file,/\\.(?:jpe?g|png|gif)$/i.test($name));',
  }, {
    place: 'function*$compress($file){if($file.length<=$small)return deflateSync($file);',
    instead: 'function*$compress($file,isPicture){if($file.length<=$small||isPicture)return deflateSync($file,{level:isPicture?0:6});',
  }],
}
