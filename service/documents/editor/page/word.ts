import { createT, deepMerge, zhCN, type LocaleStrings } from '@docx-editor.dev/i18n'
import { DocxEditor, DocxEditorImageInsertErrorDialog, LocaleProvider, useEditorState, useOpenFailure, useTranslation } from '@docx-editor.dev/react'
import { createElement as h, useEffect, useRef, useState, type ComponentProps } from 'react'
import { createRoot } from 'react-dom/client'
import { onMissedPicture, pasteNamedPictures } from '../corrections/pastedPictures'
import { seatTyping } from './composing'
import { writeBesideText } from './doubleClick'
import { paintFormats } from './formatPainter'
import { keepKeys } from './keys'
import { pasteByMenu } from './menuPaste'
import { followOffice } from './officeKeys'
import { openedByPages } from './openedByPages'
import { goOnReading, placeOf } from './readPlaces'
import { writeOnLines } from './tableLines'
import { readTypedTexts } from './typedTexts'

export interface WordDocument {
  /** The whole file, as it stands when this is called. */
  save: () => Promise<ArrayBuffer>
  /** Whether the file lets one write where the caret stands. */
  takesText: () => boolean
  /** Gives the focus back to the text or the field that had it last. */
  resume: () => void
  close: () => void
}

interface Options {
  writing?: boolean
  /** Names the user and the document, which then opens where this user has left it. */
  reading?: string
  onChange?: () => void
  /** Called for a sound file with something in it that the editor can't show. */
  onFailure: () => void
}

type Editor = Parameters<NonNullable<ComponentProps<typeof DocxEditor>['onReady']>>[0]

const FONTS = ['宋体', '黑体', '仿宋', '楷体', '微软雅黑', 'Times New Roman', 'Arial']

/** Texts that the library's Chinese translation lacks. */
const FURTHER_TEXTS = {
  colorPicker: { theme: Object.fromEntries([5, 10, 15, 25, 35, 40, 50, 60, 75, 80, 90].flatMap(share => [[`darker${share}`, `深色 ${share}%`], [`lighter${share}`, `浅色 ${share}%`]])) },
  dialogs: { imagePosition: { relativeOptions: { leftMargin: '左边距', rightMargin: '右边距', topMargin: '上边距', bottomMargin: '下边距', insideMargin: '内边距', outsideMargin: '外边距' } } },
}

/** Widths are shown in centimetres (corrections/wording.ts). */
const texts = deepMerge(JSON.parse(JSON.stringify(zhCN).replaceAll('英寸', '厘米').replace('磅值', '缩进值')), FURTHER_TEXTS) as typeof zhCN

const LOCKED = '本文件设有“限制编辑”，不能在这里填写。请导出后在 Word 或 WPS 中填写，再导入'

/** What is told above a file whose protection forbids typing, by the kind of protection. */
const RESTRICTIONS: Record<string, string | undefined> = { readOnly: LOCKED, comments: LOCKED, forms: '本文件设有“限制编辑”，这里只能填写其中的空格' }

const { Root, Toolbar, Viewport, Content, HeaderFooterChrome, NotesChrome, Navigation, PageNumber, Loading, HyperLink, ContextMenu } = DocxEditor

/** Shows a Word file as it will be printed. */
export function showWord(place: HTMLElement, content: Uint8Array<ArrayBuffer>, { writing = false, reading, onChange, onFailure }: Options): WordDocument {
  const root = createRoot(place)
  /** Lasts until the pictures that were inserted last are there (corrections/pictures.ts). A document that is stored before would lack them. */
  let pictures: Promise<void> | undefined
  const opened = new Promise<Editor>(onReady => root.render(h(LocaleProvider, {
    i18n: texts,
    children: h(Root, {
      document: openedByPages(content),
      mode: writing ? 'edit' : 'view',
      zoom: reading ? placeOf(reading)?.zoom : undefined,
      locale: 'zh-CN',
      tableInteractionLabel: createT(texts as LocaleStrings),
      // The library also reports opening a document as a change, but with a source.
      onChange: ({ source }) => source || pictures || onChange?.(),
      onReady,
    }, h(Frame, { writing, onFailure })),
  })))
  let editor: Editor | undefined
  seatTyping(place)
  pasteNamedPictures(place)
  pasteByMenu(place)
  writeBesideText(place)
  writeOnLines(place)
  void opened.then((it) => {
    editor = it
    if (reading) goOnReading(place, it, reading)
    readTypedTexts(place, it)
    paintFormats(place, it)
    followOffice(place, it)
  })
  // Going to a search's next match marks it in the text, which then has the focus: the next Enter would type over it.
  const search = (target: EventTarget | null) => (target as Element).closest('#docx-nav-panel-find')?.querySelector('input')?.focus()
  place.addEventListener('keydown', ({ key, target }) => key === 'Enter' && (target as Element).matches('input') && search(target))
  place.addEventListener('click', ({ target }) => (target as Element).closest('.docx-nav__stepper, .docx-nav__result') && search(target))
  const resume = keepKeys(place, () => writing && editor?.focus())
  // Leaving the field for the font's size applies what is typed there: that would be a second time after Enter, and unwanted after Escape.
  place.addEventListener('keydown', ({ key, target }) => /^(Enter|Escape)$/.test(key) && (target as Element).matches('.docx-toolbar__font-size-input')
    && target!.addEventListener('focusout', event => event.stopPropagation(), { once: true }), true)
  // A selected picture would keep the focus, and swallow what is typed next. One that floats needs it for the arrow keys.
  place.addEventListener('lostpointercapture', ({ target }) => (target as Element).closest('.docx-image-selection-overlay') && editor?.focus())
  place.addEventListener('focusin', ({ target }) => (target as Element).matches('.docx-image-selection-overlay:not(:has(.docx-editor-one-surface__overlay-control, :active))') && editor?.focus())
  // Dropped pictures are inserted at the caret, so that is put where they are dropped.
  place.addEventListener('drop', ({ target, clientX, clientY, dataTransfer }) => {
    if (!dataTransfer?.files.length) return
    const press = { clientX, clientY, bubbles: true, cancelable: true }
    for (const type of ['pointerdown', 'pointerup']) (target as Element).closest('.docx-pages')?.dispatchEvent(new PointerEvent(type, press))
  }, true)
  place.addEventListener('wheel', (event) => {
    if (!event.ctrlKey) return
    event.preventDefault()
    // A tenth for each notch of the wheel, and less for the small steps of a touchpad.
    const change = Math.max(-0.1, Math.min(0.1, -event.deltaY / 500))
    if (editor) editor.setZoom(Math.max(0.25, Math.min(2, editor.getZoom() + change)))
  })
  // Copying and pasting work only while the text has the focus, not a selected picture. Escape leads back into the text, too.
  place.addEventListener('keydown', ({ ctrlKey, metaKey, key, target }) => (key === 'Escape' || ((ctrlKey || metaKey) && /^[cxv]$/i.test(key))) && (target as Element).matches('.docx-image-selection-overlay') && editor?.focus())
  place.addEventListener('pictures', (event) => {
    onChange?.()
    const these = pictures = (event as CustomEvent<Promise<void>>).detail.catch(() => {}).finally(() => {
      if (pictures === these) pictures = undefined
    })
  })
  return {
    save: () => (editor && !pictures ? editor.save() : Promise.all([opened, pictures]).then(([it]) => it.save())).catch((error) => {
      console.error('[document editor]', error)
      throw new Error('文档内容暂时无法保存')
    }),
    takesText: () => !editor?.snapshot().documentProtection?.enforced || editor.can({ type: 'insertText', text: ' ' }).ok,
    resume,
    close: () => root.unmount(),
  }
}

function Frame({ writing, onFailure }: Required<Pick<Options, 'writing' | 'onFailure'>>) {
  const t = useTranslation().t as (key: string) => string
  const { failure } = useOpenFailure()
  const restriction = useEditorState(({ documentProtection: it }) => writing && it?.enforced ? RESTRICTIONS[it.edit] : undefined)
  useEffect(() => {
    if (failure) onFailure()
  }, [failure, onFailure])
  return h('div', { className: 'docx-editor word' },
    restriction && h('p', null, restriction),
    writing && h(Tools, { t }),
    writing && h(MissedPictures),
    h('div', { className: 'desk' },
      h(Navigation, { t }),
      h(Viewport, { className: 'sheets' }, h(HeaderFooterChrome), h(NotesChrome), h(Content), h(HyperLink), writing && h(ContextMenu, { t })),
      h(PageNumber),
      h(Loading, { overlay: true })))
}

/** The toolbar, without comments and suggestions, which a bid has no use for. */
function Tools({ t }: { t: (key: string) => string }) {
  const { FontFamily } = Toolbar
  return h(Toolbar, { t },
    h(FontFamily, null, h(FontFamily.Trigger), h(FontFamily.Content, null, ...FONTS.map(value => h(FontFamily.Item, { value, key: value }, value)))),
    h(Toolbar.ImageInsert),
    h(Toolbar.TableInsert),
    h(Toolbar.Comments, { hidden: true }),
    h(Toolbar.AddComment, { hidden: true }),
    h(Toolbar.EditingMode, { hidden: true }))
}

/** Tells of pictures that a pasted text has lost. */
function MissedPictures() {
  const place = useRef<HTMLDivElement>(null)
  const [isTold, tell] = useState(false)
  // Further documents may be open behind other tabs: only the visible one tells it.
  useEffect(() => onMissedPicture(() => place.current?.checkVisibility() && tell(true)), [])
  return h('div', { ref: place }, isTold && h(DocxEditorImageInsertErrorDialog, { message: '有图片粘贴失败，请逐张选中复制后再粘贴', onClose: () => tell(false) }))
}
