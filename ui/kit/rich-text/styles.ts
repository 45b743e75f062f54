import { Jodit } from 'jodit'
import type { IJodit } from 'jodit/types/types'

type Apply = (editor: IJodit) => unknown

const { Dom } = Jodit.modules

const command = (name: string, value?: string): Apply => editor => editor.execCommand(name, false, value)

/** The selected paragraphs, or the one with the caret. Loose text in a cell or a list becomes a paragraph. */
function paragraphs(editor: IJodit, fakes: Node[]): Set<HTMLElement> {
  const found = new Set<HTMLElement>()
  for (const run of editor.s.wrapInTagGen(fakes)) {
    const box = Dom.up(run, Dom.isBlock, editor.editor) as HTMLElement | null
    const holdsBlocks = [...(box ?? editor.editor).children].some(Dom.isBlock)
    if (holdsBlocks && Dom.isEmpty(run) && !run.querySelector('br')) continue
    found.add(!box || holdsBlocks || box.matches('li, td, th') ? Dom.wrapInline(run, 'p', editor) : box)
  }
  return found
}

const become = (editor: IJodit, paragraph: HTMLElement, tag: string) => Dom.replace(paragraph, tag, editor.createInside, true) as HTMLElement

/** Changes the selected paragraphs one by one. The editor's own command would remove a style that is chosen again, and join the paragraphs. */
function restyle(editor: IJodit, change: (paragraph: HTMLElement, all: HTMLElement[]) => HTMLElement) {
  const fakes = editor.s.fakes()
  const all = [...paragraphs(editor, fakes)]
  for (const changed of all.map(each => change(each, all))) {
    // Without a `br` an empty line would vanish.
    if (Dom.isEmpty(changed) && !changed.querySelector('br')) changed.append(editor.createInside.element('br'))
    const box = changed.parentElement!
    // If a list entry or a cell holds only one text, it needs no paragraph, whose margins would set it apart from the others.
    const isBare = changed.matches('li > p, td > p, th > p') && !changed.attributes.length
    if (isBare && [...box.childNodes].every(node => node === changed || Dom.isList(node) || Dom.isEmptyTextNode(node))) Dom.unwrap(changed)
  }
  editor.s.restoreFakes(fakes)
}

const block = (tag: string): Apply => editor => restyle(editor, (paragraph) => {
  const quotation = paragraph.parentElement?.closest('blockquote')
  if (quotation && tag === 'blockquote') return paragraph
  if (quotation && tag === 'p') Dom.unwrap(quotation)
  return become(editor, paragraph, tag)
})

const indentFirstLine: Apply = (editor) => {
  let textIndent: string | undefined
  restyle(editor, (each, all) => {
    textIndent ??= all.every(({ style }) => style.textIndent) ? '' : '2em'
    const paragraph = become(editor, each, 'p')
    paragraph.style.textIndent = textIndent
    if (!paragraph.style.length) paragraph.removeAttribute('style')
    return paragraph
  })
}

/** The style menu, group by group. Its titles are translated by the editor's language pack and by `texts`. */
const menu: Record<string, Record<string, Apply>> = {
  Headings: Object.fromEntries([1, 2, 3, 4, 5, 6].map(level => [`Heading ${level}`, block(`h${level}`)])),
  Inline: {
    'Bold': command('bold'),
    'Italic': command('italic'),
    'Underline': command('underline'),
    'Strikethrough': command('strikethrough'),
    'Superscript': command('superscript'),
    'Subscript': command('subscript'),
    'Code': editor => editor.s.commitStyle({ element: 'code' }),
  },
  Blocks: {
    Paragraph: block('p'),
    Blockquote: block('blockquote'),
    Div: block('div'),
    Pre: block('pre'),
  },
  Align: {
    Left: command('justifyLeft'),
    Center: command('justifyCenter'),
    Right: command('justifyRight'),
    Justify: command('justifyFull'),
  },
  '': { 首行缩进: indentFirstLine },
}

/** Translations that the editor's language pack lacks or has wrong. */
export const texts = {
  'Headings': '标题', 'Heading 5': '标题5', 'Heading 6': '标题6',
  'Inline': '文字', 'Strikethrough': '删除线', 'Superscript': '上标', 'Subscript': '下标',
  'Blocks': '段落', 'Paragraph': '正文', 'Blockquote': '引用', 'Div': '区块', 'Pre': '预格式文本',
  'Justify': '两端对齐', 'Align Justify': '两端对齐', 'Change mode': '源代码', 'Open in fullsize': '全屏',
  'Lower Alpha': '小写字母', 'Lower Greek': '小写希腊字母', 'Lower Roman': '小写罗马数字', 'Upper Alpha': '大写字母', 'Upper Roman': '大写罗马数字',
  'URL': '链接地址',
}

export function styleMenu(editor: IJodit, close: () => void): HTMLElement {
  const list = document.createElement('div')
  list.className = 't-editor-styles'
  for (const [group, entries] of Object.entries(menu)) {
    if (group) list.append(Object.assign(document.createElement('b'), { textContent: editor.i18n(group) }))
    for (const [title, apply] of Object.entries(entries)) {
      const entry = Object.assign(document.createElement('button'), { type: 'button', textContent: editor.i18n(title) })
      // The selection stays where it is.
      entry.onmousedown = event => event.preventDefault()
      entry.onclick = () => {
        apply(editor)
        editor.synchronizeValues()
        close()
      }
      list.append(entry)
    }
  }
  return list
}
