import { zhCN } from '@docx-editor.dev/i18n'
import { DocxEditor, LocaleProvider, useTranslation } from '@docx-editor.dev/react'
import { createElement as h, type ComponentProps } from 'react'
import { createRoot } from 'react-dom/client'
import { openedByPages } from './openedByPages'

export interface WordDocument {
  /** The whole file, as it stands when this is called. */
  save: () => Promise<ArrayBuffer>
  close: () => void
}

interface Options {
  writing?: boolean
  onChange?: () => void
}

type Editor = Parameters<NonNullable<ComponentProps<typeof DocxEditor>['onReady']>>[0]

/** Offered to choose from, beside those in the document. */
const FONTS = { supportedFamilies: ['宋体', '黑体', '仿宋', '楷体', '微软雅黑', 'Times New Roman', 'Arial'] }

const { Root, Toolbar, Viewport, Content, HeaderFooterChrome, NotesChrome, Navigation, PageNumber, Loading, OpenFailure, HyperLink, ContextMenu } = DocxEditor

/** Shows a Word file as it will be printed. */
export function showWord(place: HTMLElement, content: Uint8Array<ArrayBuffer>, { writing = false, onChange }: Options = {}): WordDocument {
  const root = createRoot(place)
  const opened = new Promise<Editor>(onReady => root.render(h(LocaleProvider, {
    i18n: zhCN,
    children: h(Root, {
      document: openedByPages(content),
      mode: writing ? 'edit' : 'view',
      locale: 'zh-CN',
      fonts: FONTS,
      // Opening a document changes it, too.
      onChange: ({ source }) => source || onChange?.(),
      onReady,
    }, h(Frame, { writing })),
  })))
  return { save: async () => (await opened).save(), close: () => root.unmount() }
}

function Frame({ writing }: { writing: boolean }) {
  const t = useTranslation().t as (key: string) => string
  return h('div', { className: 'docx-editor word' },
    writing && h(Toolbar, { t }, h(Toolbar.ImageInsert), h(Toolbar.TableInsert), ...[Toolbar.Comments, Toolbar.AddComment, Toolbar.EditingMode].map(part => h(part, { key: part.docxSlot, hidden: true }))),
    h('div', { className: 'desk' },
      h(Navigation, { t }),
      h(Viewport, { className: 'sheets' }, h(HeaderFooterChrome), h(NotesChrome), h(Content), h(HyperLink), writing && h(ContextMenu, { t })),
      h(PageNumber),
      h(Loading, { overlay: true }),
      h(OpenFailure, { t })))
}
