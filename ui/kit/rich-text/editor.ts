import { Jodit } from 'jodit'
import 'jodit/es2021/jodit.min.css'
import 'jodit/esm/plugins/clean-html/clean-html.js'
import 'jodit/esm/plugins/clipboard/clipboard.js'
import 'jodit/esm/plugins/fullsize/fullsize.js'
import 'jodit/esm/plugins/indent/indent.js'
import 'jodit/esm/plugins/inline-popup/inline-popup.js'
import 'jodit/esm/plugins/justify/justify.js'
import 'jodit/esm/plugins/paste/paste.js'
import 'jodit/esm/plugins/resizer/resizer.js'
import 'jodit/esm/plugins/select/select.js'
import 'jodit/esm/plugins/select-cells/select-cells.js'
import 'jodit/esm/plugins/source/source.js'
import 'jodit/esm/plugins/table-keyboard-navigation/table-keyboard-navigation.js'
import type { IControlType, IJodit } from 'jodit/types/types'
import { isFirstClick } from '@/ui/core/input/second-clicks'
import { cleanHtml } from '../html/clean-html'
import { beginBehindTable, leavePastedTables } from './behind-table'
import './editor.css'
import { keepLastPlace } from './last-place'
import { keepMarked } from './marked'
import { cleanPasted, picturesAlone } from './pasted'
import { styleMenu, texts } from './styles'

const fonts = {
  'Microsoft YaHei, Helvetica Neue, PingFang SC, sans-serif': '微软雅黑',
  'PingFang SC, Microsoft YaHei, sans-serif': '苹果苹方',
  'Source Han Sans CN': '思源黑体',
  'simsun, serif': '宋体',
  'FangSong, serif': '仿宋体',
  'SimHei, sans-serif': '黑体',
  'arial, helvetica, sans-serif': 'Arial',
  'arial black, avant garde': 'Arial Black',
  'book antiqua, palatino': 'Book Antiqua',
}

export interface EditorOptions {
  height: number
  readonly: boolean
  /** Adds the pasted pictures; without pictures it lets the user pick some. */
  onImage: (pictures?: File[]) => void
  onPreview: () => void
}

/** Starts an editor in place of an element. */
export function createEditor(element: HTMLElement, { height, readonly, onImage, onPreview }: EditorOptions): IJodit {
  Object.assign(Jodit.lang.zh_cn!, texts)
  const insertTable = Jodit.defaultOptions.controls.table as IControlType<IJodit>
  const editor = Jodit.make(element, {
    language: 'zh_cn',
    height,
    readonly,
    tabIndex: 0,
    editorClassName: 'html-content',
    activeButtonsInReadOnly: ['custom-preivew', 'fullsize'],
    toolbarAdaptive: false,
    buttons: [
      'undo', 'redo', 'styles', 'fontsize', 'bold', 'italic', 'left', 'center', 'right', 'justify', '|',
      'ul', 'ol', 'outdent', 'indent', 'source', '|',
      'custom-image', 'custom-preivew', 'fullsize', '|',
      'font', 'link', 'table',
    ],
    controls: {
      'styles': { icon: 'paragraph', tooltip: 'Styles', popup: (editor: IJodit, _current: unknown, close: () => void) => styleMenu(editor, close) },
      // Without `atom`, each list would be merged with the editor's own.
      'fontsize': { list: Jodit.atom([10, 12, 13, 14, 15, 16, 17, 18, 20, 22, 24, 36]) },
      'font': { list: Jodit.atom(fonts) },
      'custom-image': { icon: 'image', tooltip: '图片', exec: () => { endMarked(); onImage() } },
      'table': { popup: (...given: Parameters<NonNullable<typeof insertTable.popup>>) => { endMarked(); return insertTable.popup!(...given) } },
      'custom-preivew': { icon: 'eye', tooltip: '预览', exec: onPreview, mode: Jodit.constants.MODE_SPLIT },
    },
    // Links need neither a class nor a `nofollow` for search engines.
    link: { modeClassName: undefined, noFollowCheckbox: false },
    // The small toolbar that comes up beside what is clicked has tools for cells alone.
    toolbarInlineDisableFor: ['a', 'img', 'iframe', 'jodit', 'jodit-media'],
    toolbarInlineDisabledButtons: ['brushCell'],
    // Keeps the editor from loading tools from elsewhere, taking dropped files and naming its maker.
    sourceEditor: 'area',
    beautifyHTML: false,
    enableDragAndDropFileToEditor: false,
    hidePoweredByJodit: true,
    showXPathInStatusbar: false,
    globalFullSize: false,
    askBeforePasteHTML: false,
    // Lines that are separated by `br` alone stay one paragraph. Else each would become a paragraph, with an empty line between them.
    wrapNodes: { exclude: new Set(['hr', 'style']), emptyBlockAfterInit: true },
  })
  const endMarked = keepMarked(editor)
  editor.e.on('safeHTML', cleanWithin)
  editor.e.on('beforePaste', ({ clipboardData }: ClipboardEvent) => {
    const pictures = picturesAlone(clipboardData)
    if (pictures.length) onImage(pictures)
    return !pictures.length
  })
  editor.e.on('beforePasteInsert', (html: unknown) => typeof html === 'string' ? cleanPasted(html) : html)
  leavePastedTables(editor)
  editor.e.on('click keyup', (event: MouseEvent | KeyboardEvent) => beginBehindTable(editor, event))
  const returnToText = keepLastPlace(editor)
  // The field for a link's address gets the focus, and the text gets it back after Enter or Escape.
  editor.e.on('afterLinkOpenPopup', (popup: HTMLElement) => {
    const address = popup.querySelector('input')!
    address.focus()
    address.select()
    // Without this, Escape would leave the focus on the button.
    popup.addEventListener('keydown', ({ key }) => { if (key === 'Escape') returnToText() }, true)
  })
  // Words that have become a link, by its button or by an address pasted over them, stay selected: what is typed next would replace them.
  const goOnBehind = (link: Element | null) => { if (link?.isConnected) editor.s.setCursorAfter(link) }
  editor.e.on('applyLink', (_: IJodit, link: HTMLElement) => goOnBehind(link))
  editor.e.on('afterPaste', () => {
    if (!editor.s.isCollapsed()) goOnBehind(Jodit.modules.Dom.closest(editor.s.range.endContainer, 'a', editor.editor))
  })
  // An open menu lies over the text, where it would take the writer's next click. It closes at keys and at what gets into the text, but not at letters that search its list.
  editor.e.on(editor.editor, 'keydown beforeinput', ({ key }: Partial<KeyboardEvent>) => {
    if (!key || !/^(.|Shift|Escape)$/.test(key)) editor.e.fire('closeAllPopups')
  }, { capture: true })
  // A press on the bars above and below the text leaves the focus in the text, also between the buttons. In full size, menus are inside this container, too, and their fields need the focus.
  editor.container.addEventListener('mousedown', (event) => {
    const target = event.target as Element
    if (target.closest('.jodit-workplace, .jodit-popup')) return
    event.preventDefault()
    // A click on a button returns the caret to the text, but not one on the preview: whoever only looks at the text goes on where they were. The second of two clicks doesn't count, since the first may have opened a field.
    if (isFirstClick(event) && target.closest(':not([data-ref=custom-preivew]) > [role=button]')) returnToText()
  })
  return editor
}

/** `box` may be a new table itself, whose rows are no valid markup without `<table>` around them. Clean markup stays untouched, since the editor knows its cells. */
function cleanWithin(box: Element | DocumentFragment) {
  if (!('innerHTML' in box)) return
  const [start, end] = box.matches('table') ? ['<table>', '</table>'] : ['', '']
  const clean = cleanHtml(`${start}${box.innerHTML}${end}`).slice(start.length, -end.length || undefined)
  if (clean !== box.innerHTML) box.innerHTML = clean
}
