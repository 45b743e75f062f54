import { resolve } from 'node:path'
import { defineConfig, type Plugin } from 'vite'

interface Correction {
  /** Stands once in the library, with the names that its replacement uses. */
  place: string
  instead: string
  /** Also stands in that file, and says what else the names mean. */
  given?: string
}

/** What is wrong in the editor's library. `corrected` is service/documents/editor/page/corrections.ts. */
const corrections: Record<string, Correction[]> = {
  '第一章 would be shown as 第1章': [{
    place: 'function Oa(e,t){switch(e){case "decimal":',
    instead: 'function Oa(e,t){let own=corrected.chineseNumber(e,t);if(own!==undefined)return own;switch(e){case "decimal":',
  }],
  'A pasted word would bring a blank, and a single cell a table': [{
    given: 'r=new DOMParser().parseFromString(e,"text/html")',
    place: 'let o=r.body;if(!o)return {ok:false,reason:"no-content"};',
    instead: 'let o=r.body;if(!o)return {ok:false,reason:"no-content"};corrected.unwrapPaste(o);',
  }],
  'The caret would stand before what was pasted': [{
    given: 'function lD(e){let{session:t}=e,n=null;',
    place: 'f=d.replaceAt??d.collapseTo,p=false,g=false;',
    instead: 'f=d.replaceAt??d.collapseTo,p=false,g=false,behind=corrected.placeBehind('
      + '()=>e.paragraphIds?.()??t.paragraphIdsIn(e.storyScope()),id=>Gi$1(eb$1(de(t,id)??t.part(),id)),e.orderedRange().to);',
  }, {
    given: 'o=eb$1(de(e.session,r)??e.session.part(),r),i=o?.kind==="paragraph"?Gi$1(o):0',
    place: '()=>Ke(f)),g?"unsupported-content":p}',
    instead: '()=>Ke(p?behind(f):f)),g?"unsupported-content":p}',
  }],
  'The caret would stand before an inserted picture': [{
    given: 'let{anchor:u}=n.state().selection,f=t.expectedPackageRevision',
    place: 'b=ls(e,i);return b||(g.ok?{ok:true,changed:g.change!==null}',
    instead: 'b=ls(e,i);!b&&g.ok&&corrected.putCaret(n,{...u,offset:u.offset+1});return b||(g.ok?{ok:true,changed:g.change!==null}',
  }, {
    place: 'setSelection:m=>{Ht(m,D)||X({kind:"programmatic"},false)',
    instead: 'setSelection:(m,picture)=>{Ht(m,D)||X(picture??{kind:"programmatic"},false)',
  }],
  'No picture could be inserted while text is selected': [{
    given: 'let{anchor:u}=n.state().selection,f=t.expectedPackageRevision',
    place: 'let r=wC(n,t.type);if(r)return r;let o=cs(t,n);if(o)return o;',
    instead: 'let r=wC(n,t.type);if(r)return r;let o=cs(t,n);if(o)return o;t.type==="insertImage"&&corrected.putCaret(n,n.state().selection.head);',
  }],
  'No picture could be inserted before another': [{
    place: 'i.removeNodeIds.length>0&&i.node.kind!=="textValue"&&i.node.kind!=="tab"&&i.node.kind!=="hardBreak")return "invalid-range"',
    instead: 'i.removeNodeIds.length>0&&!["textValue","tab","hardBreak","drawing"].includes(i.node.kind))return "invalid-range"',
  }],
  'No picture could be inserted within the words of a cell': [{
    place: 'pp(e,t.paragraphId)&&t.offset!==o&&t.offset!==0&&!ke(r).find(d=>d.start===t.offset)?"cross-cell-drawing":null',
    instead: 'null',
  }],
  'A picture that begins a line could be selected at its right half only': [{
    given: 'function vs(e,t,n){if(!e)return null;let r=Fe(e,t);return !r||r.record.paragraphId!==n?null:',
    place: 'i=t.kind==="pointer"?t.drawingNodeId:null;return p3(o,n.paragraphId,n.offset,i)??m3(e,n.paragraphId,n.offset,i)',
    instead: 'i=t.kind==="pointer"?t.drawingNodeId:null;return p3(o,n.paragraphId,n.offset,i)??m3(e,n.paragraphId,n.offset,i)'
      + '??p3({drawings:[Fe(e.layout(),i)?.record??{}]},n.paragraphId,n.offset,i)',
  }],
  'A double click on a picture would select the words beside it': [{
    given: 'let et=y(N.clientX,N.clientY);',
    place: 'st=N.shiftKey?"character":q[(He-1)%q.length]',
    instead: 'st=N.shiftKey||N.target.closest("img")?"character":q[(He-1)%q.length]',
  }],
  'Text typed on a selected picture would get before it': [{
    given: 'onDrawingKeyGesture(o){',
    place: 'e.surface.deleteImage(d.drawingNodeId);return}}e.setIntent({kind:"none"});',
    instead: 'e.surface.deleteImage(d.drawingNodeId);return}}'
      + 'corrected.leavePicture(o,e.intent().kind==="pointer"?jn(e.surface):null,e.surface);e.setIntent({kind:"none"});',
  }],
  'Chinese typed before its own first character would leave the caret behind that': [{
    given: 'function w(C){let O=e.textOf(C),',
    place: 'let T=RF(C,O,S);',
    instead: 'let T=RF(C,O,S,e.selection().head.offset);',
  }, {
    place: 'function RF(e,t,n){if(n===t)return null;let r=0;for(;r<n.length&&',
    instead: 'function RF(e,t,n,start){if(n===t)return null;let r=0;for(;r<start&&r<n.length&&',
  }],
  'Chinese typed where the line before was just deleted would be lost': [{
    given: 'f=(n.focusNode?.nodeType===Node.ELEMENT_NODE?n.focusNode:n.focusNode?.parentElement)?.closest("[data-line-id]")?.dataset.lineId;',
    place: 'if((o===void 0||d===o)&&(a===void 0||f===a))return',
    instead: 'if(f&&(o===void 0||d===o)&&(a===void 0||f===a))return',
  }],
  'Chinese typed over selected words would leave them behind it': [{
    given: 'let S=Ke(e.selection().head);if(Ht(S,e.selection()))return;',
    place: 'let C=e.selection();b=C.anchor.paragraphId!==C.head.paragraphId,',
    instead: 'let C=e.selection();b=!Ht(C,Ke(C.head)),',
  }],
  'The last word of a paragraph would be copied with the paragraph\'s end': [{
    given: 'd=VO(i,a,s,l,n,r),u=a[l];',
    place: 'lastMarkCovered:r.offset===i(u).length}',
    instead: 'lastMarkCovered:d.has(u)}',
  }, {
    given: 'let r=At(n);if(!Number.isInteger(t.offset)||t.offset<0||t.offset>r)return "offset-out-of-range"',
    place: 'function OB(e,t,n){let r=T(e,t.paragraphId);if(!r||r.kind!=="paragraph")return {ok:false,reason:"unknown-paragraph"};',
    instead: 'function OB(e,t,n){let r=T(e,t.paragraphId);if(!r||r.kind!=="paragraph")return {ok:false,reason:"unknown-paragraph"};'
      + 't=corrected.fitPaste(t,At(r),e.root);',
  }],
  'Whoever pastes a whole line into an empty one would go on in a further one': [{
    given: 'let f=Lo(d,{op:"splitParagraph",paragraphId:r.id,offset:t.offset},n);if(!f.ok)return f;let p=f.effect.split?.tail;',
    place: 'let b={dirty:[r.id,p],created:h,deleted:[],...t.lastMarkCovered===true?',
    instead: 'if(t.endsLine){let[,...own]=h,y=Lo(x,{op:"joinParagraphs",firstId:own.at(-1)??r.id,secondId:p},n);'
      + 'return y.ok?{ok:true,part:y.part,effect:{dirty:[r.id],created:own,deleted:[],dependencyKeys:Y,impact:"flow-structural"}}:y}'
      + 'let b={dirty:[r.id,p],created:h,deleted:[],...t.lastMarkCovered===true?',
  }],
  'A heading would lose its look with the empty line above it': [{
    given: 'let r=At(n);if(!Number.isInteger(t.offset)||t.offset<0||t.offset>r)return "offset-out-of-range"',
    place: 'x=$ue(f,o,p),g=Object.freeze(',
    instead: 'x=corrected.likeNext(f,At(f),o)??$ue(f,o,p),g=Object.freeze(',
  }],
  'The font of a pasted text would count for Latin letters only': [{
    given: 'function Ui(e,t){',
    place: 'w.length>0&&w.length<=64&&(n.font=w);',
    instead: 'w.length>0&&w.length<=64&&(n.font=w,n.eastAsia=corrected.farEastFont(t));',
  }, {
    place: 'let a=W$1(Bn(e.font));t+=e.rtl?`<w:rFonts w:cs="${a}"/>`:`<w:rFonts w:ascii="${a}" w:hAnsi="${a}"/>`',
    instead: 'let a=W$1(Bn(e.font));t+=e.rtl?`<w:rFonts w:cs="${a}"/>`:`<w:rFonts w:ascii="${a}" w:hAnsi="${a}" w:eastAsia="${W$1(Bn(e.eastAsia??e.font))}"/>`',
  }],
  'A table from a spreadsheet would have no lines': [{
    given: 'function JP(e,t,n,r,o,i){',
    place: 'o.push(`<w:tbl><w:tblPr>${b?"<w:bidiVisual/>":""}${h}${d.xml}${w}${y}</w:tblPr><w:tblGrid>${v}</w:tblGrid>${E.join("")}</w:tbl>`)',
    instead: 'o.push(corrected.withLines(e,`<w:tbl><w:tblPr>${b?"<w:bidiVisual/>":""}${h}${d.xml}${w}${y}</w:tblPr><w:tblGrid>${v}</w:tblGrid>${E.join("")}</w:tbl>`))',
  }],
  'A table would grow off the page with each column': [{
    given: 'return V(J(e,l.table.id,E,n),{dirty:[...g]',
    place: 'if(t.op==="insertTableColumn"||t.op==="deleteTableColumn")return g0(e,t)?a6(e,t,n):xV(e,t,n);',
    instead: 'if(t.op==="insertTableColumn"||t.op==="deleteTableColumn"){let r=g0(e,t)?a6(e,t,n):xV(e,t,n);if(!r.ok||t.op==="deleteTableColumn")return r;'
      + 'let o=J(r.part,t.tableId,corrected.keepWidth(T(e,t.tableId),T(r.part,t.tableId)),n);return o.ok?{...r,part:o.part}:r}',
  }],
  'The menu would paste no picture': [{
    given: 'function si(){return useContext(Ou)}',
    place: 'function ea({icon:e,labelKey:t,shortcutKey:o,className:n,hidden:r}){let i=A(),',
    instead: 'function ea({icon:e,labelKey:t,shortcutKey:o,className:n,hidden:r}){let i=A(),pictures=si(),',
  }, {
    given: 'm&&dm(m)&&(clipboardPasteLandsContent(m)||(d.preventDefault(),o.insertFromDataTransfer(m)));',
    place: 'let{text:f,html:b}=await DR(c);',
    instead: 'let copied=pictures?.isEnabled&&await corrected.copiedPicture(hostWindowOf(c));'
      + 'if(copied&&!clipboardPasteLandsContent(copied)){pictures.insertFromDataTransfer(copied);return}let{text:f,html:b}=await DR(c);',
  }],
  'Words typed over others, or pasted as mere text, would look like what stands before them': [{
    place: 'Q=[...R.ops,GE(L,m,G)]',
    instead: 'Q=corrected.typeOver(R.ops,GE(L,m,G),fo().to,zt)',
  }, {
    given: 'let E=u.ops.length===0&&d.length===1?e.insertOwner?.():void 0;',
    place: 'g.push({op:"insertText",paragraphId:f.paragraphId,offset:f.offset,text:p,...E===void 0?{}:{inside:E}}),g.push(...b)',
    instead: 'g=corrected.typeOver(u.ops,{op:"insertText",paragraphId:f.paragraphId,offset:f.offset,text:p,...E===void 0?{}:{inside:E}},c.to,E=>Ue(e.layout(),E)),g.push(...b)',
  }],
  'Of several pictures only the first would be inserted': [{
    place: 'let h=[...x.files].find(k=>k.type.startsWith("image/"));if(h){await p([h]);return}',
    instead: 'let h=[...x.files].filter(k=>k.type.startsWith("image/"));for(let k of h)await p([k]);if(h.length)return;',
  }],
  'A Chinese word would reach as far as the next comma, and a sum end at its own': [{
    place: 'function lp(e,t,n,r=Wee){',
    instead: 'function lp(e,t,n,r=Wee){r=corrected.withWordEnds(r,e);e=corrected.joinSums(e);',
  }, {
    place: 'function Ky(e,t,n){',
    instead: 'function Ky(e,t,n){n=corrected.withWordEnds(n,e);e=corrected.joinSums(e);',
  }, {
    given: 'function Td(e,t,n){let r=t>0?e[t-1]:void 0',
    place: 'Ed=/[\\p{L}\\p{N}_]/u',
    instead: 'Ed=/(?!\\p{Script=Han})[\\p{L}\\p{N}_]/u',
  }],
  'A table would be put above the sentence that it is to follow': [{
    place: 'op:"insertTable",beforeParagraphId:D.head.paragraphId,',
    instead: 'op:"insertTable",beforeParagraphId:D.head.paragraphId,follows:D.head.offset>0,',
  }, {
    given: 'function Q6(e,t,n){let r=LE(e,t);',
    place: 'f=a>0?i.children[a-1]:void 0,p=f&&',
    instead: 'follows=t.follows&&!corrected.endsSection(o),f=follows?corrected.isBeforeLine(i.children.slice(++a))?void 0:m.table:a>0?i.children[a-1]:void 0,p=f&&',
  }, {
    place: 'let x=p?[p,m.table]:[m.table],',
    instead: 'let x=p?follows?[m.table,p]:[p,m.table]:[m.table],',
  }],
  'Sums pasted onto marked cells would all get into the first one, and the others be emptied; a copied row would become a table within an empty one': [{
    given: 'function lD(e){let{session:t}=e,n=null;',
    place: 'let c=n!==null&&e.now()-n<NK;n=null;',
    instead: 'let c=n!==null&&e.now()-n<NK;n=null;'
      + 'e.flushPendingInputAndLayout();let{from,to}=e.orderedRange(),cells=corrected.fillCells(s,l,{document:t.part().root,marked:e.cellSelection(),'
      + 'caret:from.paragraphId===to.paragraphId?sa$1(e.layout(),from.paragraphId):null,mark:(from,to)=>ia$1(e.layout(),from,to),'
      + 'linesOf:id=>ma$1(e.layout(),[id]),lengthOf:id=>Ue(e.layout(),id).length});'
      + 'if(cells){e.commit(()=>e.withoutPendingOnRejection(cells.ops,cells.ops,e.selectionMark(),e.caretMark(cells.caret)),()=>Ke(cells.caret));return true}',
  }],
  'Copied cells would be torn apart at their lines, and have a letter for each picture': [{
    given: 'function di(e,t,n=Ue$1){let r=X(e).get(t.tableId);',
    place: 'l=ge(e,[c.cell.id]).map(f=>n(e,f)).join(`\n`),u=i.get(c.rowIndex)',
    instead: 'l=corrected.copiedCell(ge(e,[c.cell.id]).map(f=>n(e,f))),u=i.get(c.rowIndex)',
  }, {
    given: 'function LK(e){return e.replace(/&/g,"&amp;")',
    place: 'return {text:e.text,html:FK(e.text)};',
    instead: 'return {text:e.text,html:corrected.copiedTable(e.text,LK)};',
  }, {
    place: 'y=O=>aD(O).replaceAll(Af,"")',
    instead: 'y=O=>aD(O).replaceAll(Af,"").replaceAll("\uFFFC","")',
  }],
  'Sums pasted by the menu without their look would empty the marked cells, too': [{
    place: 'case "pasteWithoutFormatting":e.insertPlainText(t.text);',
    instead: 'case "pasteWithoutFormatting":e.pasteRich(t.text,null);',
  }],
  'Whoever clicks into a table of contents would write into the heading that it leads to, or where the caret stands': [{
    given: 'let{pagesLayer:t}=e;function n(){return e.container.closest(".docx-editor__scroll-container")}',
    place: 'if(b.kind==="internal"){b.anchor&&i(b.anchor);return}',
    instead: 'if(b.kind==="internal"){t.contentEditable==="false"&&b.anchor&&i(b.anchor);return}',
  }, {
    given: 'n.setPointerCapture(N.pointerId)',
    place: 'N.preventDefault();return}if(Je()===2',
    instead: 'N.preventDefault(),n.contentEditable==="false"||N.ctrlKey||N.metaKey||n.blur();return}if(Je()===2',
  }],
  'Whoever clicks from a header into the text would write elsewhere': [{
    given: 'let z=e.layout(),X=p(N.clientX,N.clientY)',
    place: 'e.exitHeaderFooter?.(true),e.focus();return}',
    instead: 'e.exitHeaderFooter?.(true),e.focus(),z=e.layout()}',
  }],
  'A selected picture could be neither copied nor cut': [{
    given: 'function jn(e){if(!e)return null;let t=e.drawingSelectionIntent();',
    place: 'copyFlavours:()=>M8()',
    instead: 'copyFlavours:()=>corrected.copyPicture(ve,jn(ve),M8)',
  }, {
    place: '!a.text||!i.clipboardData?',
    instead: '!a.text&&!a.html||!i.clipboardData?',
  }, {
    place: 'if(es(o)&&dW.has(o.key))return;',
    instead: 'if(es(o)&&(dW.has(o.key)||corrected.isCopying(o)))return;',
  }, {
    place: 'if(d.paragraphId===u.paragraphId&&d.offset===u.offset)return {ok:false,refusal:{ok:false,code:"unsupported",reason:"nothing is selected"}}',
    instead: 'if(d.paragraphId===u.paragraphId&&d.offset===u.offset&&!jn(t))return {ok:false,refusal:{ok:false,code:"unsupported",reason:"nothing is selected"}}',
  }],
  'A copied picture could not be pasted onto marked cells': [{
    given: 'copyFlavours:()=>M8()',
    place: 'pasteRich:(m,R)=>A8(m,R)',
    instead: 'pasteRich:(m,R)=>{F&&!m&&corrected.putCaret(ve,D.head);return A8(m,R)}',
  }],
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
  '首行缩进 would have no width': [{
    given: 'function RD({open:e,onClose:t,',
    place: '{format:s,isEnabled:c,apply:d}=ep(),',
    instead: '{format:s,isEnabled:c,apply:d}=ep(),size=W(own=>own.formatting?.fontSizePt??12),',
  }, {
    place: 'onChange:z=>{Ht("special"),h(z.target.value);}',
    instead: 'onChange:z=>{Ht("special"),h(z.target.value),k||E(2*size*20);}',
  }],
  'Word would leave out 首行缩进 beside a hanging one, even of 0': [{
    place: '(n.firstLine=String(t),n.hanging="0")',
    instead: '(n.firstLine=String(t),delete n.hanging)',
  }],
  '编号 on a text with 首行缩进 would have its further lines before the number': [{
    place: 'let q=B?[]:d.applyOps(T);',
    instead: 'let q=B?[]:corrected.listAtMargin(d.applyOps(T),T.filter(U=>!w(U)),U=>ci$1(l(),U));',
  }],
  'A line with 首行缩进 would keep it as a heading': [{
    place: 'return se?[{op:"setParagraphProperties",paragraphId:M,properties:ee}]:[]',
    instead: 'return se?[{op:"setParagraphProperties",paragraphId:M,properties:corrected.likeHeadings(ee,P,r.documentStyles())}]:[]',
  }],
  'In a table the arrows up and down would lead to the next cell of the row': [{
    given: 'function ND(e){let t=Ub.get(e);if(t)return t;',
    place: 'columnIndex:d.logicalGridColumn??d.gridColumn}',
    instead: 'columnIndex:d.logicalGridColumn??d.gridColumn,box:d.box,table:i.box}',
  }, {
    place: 'wc(e),d,g=>fp(e,g,o.measurer))',
    instead: 'wc(e),d,g=>fp(e,g,o.measurer),(g,page)=>ND(e.pages[page]).paragraphs.get(g))',
  }, {
    place: 'function bD(e,t,n,r,o,a){',
    instead: 'function bD(e,t,n,r,o,a,cellAt){',
  }, {
    place: 'let d=n??s.x,c=fD(i.stops)',
    instead: 'let d=n??s.x;a=corrected.inColumn(s,d,a,cellAt);let c=fD(i.stops)',
  }],
  'What is marked from cell to cell by the keys, or again after 撤销, would take in the cells of other columns': [{
    place: 'function wt(m,R=false,L="caret",_){',
    instead: 'function wt(m,R=false,L="caret",_){let cells=corrected.cellsBetween(m,id=>sa$1(Pe(),id),(from,to)=>ia$1(Pe(),from,to));if(cells){ud(cells);Bx(true,"head");return}',
  }, {
    place: 'navigate(m,R=false){',
    instead: 'navigate(m,R=false){if(R&&F?.range)D=F.range;',
  }],
  'Backspace, held a little long in a cell or below a table, would delete the text of the cells before': [{
    given: 'pe=$t.joinOps(te,_.paragraphId)',
    place: 'if(!pe){wt(Ke({paragraphId:te,offset:zt(te).length}));return}',
    instead: 'if(!pe)return;',
  }],
  'Delete would take a letter of the table, where only the line\'s end before it is marked': [{
    place: 'let R=po();if(R.ops.length>0){Be(()=>dt(R.ops,it(),uo(R.collapseTo)),()=>Ke(R.collapseTo));return}if(Ux("backward"))return;',
    instead: 'if(ve.deleteSelection()||Ux("backward"))return;',
  }, {
    place: 'let R=po();return R.ops.length===0?false:(',
    instead: 'let R=po();return R.ops.length===0?D.anchor.paragraphId!==D.head.paragraphId:(',
  }],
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
  'Some hints would be in English': [{
    given: 'function localizeDisabledReason(reason, t) {',
    place: 'return key ? t(key) : reason;',
    instead: 'return key ? t(key) : reason === "nothing is selected" ? "请先选择内容" : t("disabledReason.unavailable");',
  }],
}

/** The faults that stay as they are, once they are known not to fit (scripts/build.js). */
const leftOut = process.env.LEFT_OUT?.split('\n') ?? []

/** Fails the build where the library has changed, and names all that doesn't fit it any more. */
function correctLibrary(): Plugin {
  const chosen = Object.entries(corrections).filter(([fault]) => !leftOut.includes(fault))
  /** By the library's files, which a watching build reads again. */
  const found = new Map<string, Correction[]>()
  const fits = (correction: Correction) => [...found.values()].flat().filter(each => each === correction).length === 1
  return {
    name: 'correct-library',
    transform: {
      filter: { id: /@docx-editor\.dev/ },
      handler(code, id) {
        let corrected = code
        const here: Correction[] = []
        found.set(id, here)
        for (const correction of chosen.flatMap(([, entries]) => entries)) {
          const { place, instead, given = '' } = correction
          const parts = corrected.split(place)
          if (parts.length === 1 || !code.includes(given)) continue
          here.push(...parts.slice(1).map(() => correction))
          corrected = parts.join(instead)
        }
        if (corrected === code) return
        return `import * as corrected from ${JSON.stringify(resolve('service/documents/editor/page/corrections.ts'))};${corrected}`
      },
    },
    buildEnd(error) {
      const misfits = chosen.filter(([, entries]) => !entries.every(fits))
      if (error || !misfits.length) return
      const list = misfits.map(([fault, entries]) => [fault, ...entries.map(each => `  ${fits(each) ? 'fits' : 'misfit'}: ${each.place}`)].join('\n'))
      throw Object.assign(new Error(`The editor's library has changed, and can't be corrected any more:\n${list.join('\n')}`), { misfits: misfits.map(([fault]) => fault) })
    },
  }
}

/** The document editor: modules that the local service hands out, and a page loads with its first document. */
export default defineConfig({
  publicDir: false,
  base: './',
  define: { 'process.env.NODE_ENV': '"production"' },
  plugins: [correctLibrary()],
  build: {
    target: 'chrome140',
    outDir: 'dist/office',
    emptyOutDir: true,
    modulePreload: false,
    reportCompressedSize: false,
    // Whoever opens a document needs all of it.
    chunkSizeWarningLimit: 8000,
    rolldownOptions: {
      input: 'service/documents/editor/page/main.ts',
      preserveEntrySignatures: 'strict',
      // Its libraries are marked for servers, which means nothing here.
      onLog: (level, log, report) => log.code === 'MODULE_LEVEL_DIRECTIVE'
        // Left to this handler, a missing library would be a mere warning.
        || report(log.code === 'UNRESOLVED_IMPORT' ? 'error' : level, log),
      output: { entryFileNames: 'main.js', assetFileNames: '[name][extname]' },
    },
  },
})
