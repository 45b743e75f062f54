import type { IJodit } from 'jodit/types/types'

type Apply = (editor: IJodit) => unknown

const command = (name: string, value?: string): Apply => editor => editor.execCommand(name, false, value)

/** The style menu, group by group. Titles are translated by the editor's language pack and the texts beside it. */
const menu: Record<string, Record<string, Apply>> = {
  Headings: Object.fromEntries([1, 2, 3, 4, 5, 6].map(level => [`Heading ${level}`, command('formatBlock', `h${level}`)])),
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
    Paragraph: command('formatBlock', 'p'),
    Blockquote: command('formatBlock', 'blockquote'),
    Div: command('formatBlock', 'div'),
    Pre: command('formatBlock', 'pre'),
  },
  Align: {
    Left: command('justifyLeft'),
    Center: command('justifyCenter'),
    Right: command('justifyRight'),
    Justify: command('justifyFull'),
  },
  '': { 首行缩进: editor => editor.s.commitStyle({ element: 'p', attributes: { style: { textIndent: '2em' } } }) },
}

/** What the language pack lacks or puts badly. */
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
