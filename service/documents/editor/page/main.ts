import wordStyle from '@docx-editor.dev/core/styles/editor.css?inline'
import { button, element } from './elements'
import frameStyle from './frame.css?inline'
import { Refused, request } from './requests'
import { Saving } from './saving'
import { showWord, type WordDocument } from './word'

interface Configuration {
  document: { key: string, title: string, content: string, download: string }
  editorConfig?: { mode?: string }
  width?: string
  height?: string
  events?: {
    onDocumentReady?: () => void
    /** Whether something is typed that isn't stored, also after the document was closed. */
    onUnsaved?: (event: { data: boolean }) => void
    onRequestHistory?: () => void
    onRequestHistoryData?: (event: { data: number }) => void
    onRequestHistoryClose?: () => void
  }
}

interface Version { version: number, user: string, created: string }

document.head.append(element('style', { textContent: wordStyle + frameStyle }))

/** Closed documents of which something is still to be stored: opened meanwhile, they would show the text before. */
const leaving = new Map<string, Promise<unknown>>()

export function openDocument(place: HTMLElement, { document: file, editorConfig, events = {}, width = '100%', height = '100%' }: Configuration) {
  const writing = editorConfig?.mode === 'edit'
  const status = element('span', { role: 'status' })
  const warning = element('p', { role: 'alert', hidden: true })
  const present = element('section', {})
  const past = element('section', { hidden: true })
  const list = element('aside', { hidden: true })
  const frame = element('div', { className: 'document-editor' },
    element('header', {}, element('b', { textContent: file.title, title: file.title }), status,
      ...events.onRequestHistory ? [button('历史版本', events.onRequestHistory)] : []),
    warning,
    element('main', {}, present, past, list))
  Object.assign(place.style, { width, height })
  place.append(frame)

  let word: WordDocument | undefined
  let pastWord: WordDocument | undefined
  let saving: Saving | undefined

  function report(text: string, fault?: Error) {
    const isFinal = fault instanceof Refused
    status.textContent = isFinal ? '保存失败' : text
    status.classList.toggle('failed', !!fault)
    // The text stays in sight, to be copied.
    warning.hidden = !isFinal
    if (isFinal) warning.replaceChildren(fault.message, button('重新打开', reopen))
  }

  async function load() {
    present.replaceChildren(element('div', { className: 'notice', textContent: '正在打开文档…' }))
    try {
      await leaving.get(file.key)
      const content = await contentOf(file.content)
      if (!frame.isConnected) return
      const sheet = element('div', {})
      present.replaceChildren(sheet)
      const opened = word = showWord(sheet, content, { writing, onChange: () => saving?.change() })
      if (writing) {
        const mine = saving = new Saving(file.content, opened.save, report, () => events.onUnsaved?.({ data: !mine.isDone }))
      }
      events.onDocumentReady?.()
    } catch (error) {
      const isForeign = error instanceof Refused && error.status === 415
      present.replaceChildren(element('div', { className: 'notice' }, (error as Error).message, isForeign
        ? element('a', { href: file.download, textContent: '下载文件' })
        : button('重新打开', load)))
    }
  }

  /** What isn't stored goes on its way, without the page. */
  async function close() {
    const [closed, last] = [word, saving]
    word = saving = undefined
    if (last && !last.isDone) {
      const stored = Promise.all([leaving.get(file.key), last.leave()])
      leaving.set(file.key, stored)
      await stored
      if (leaving.get(file.key) === stored) leaving.delete(file.key)
      events.onUnsaved?.({ data: false })
    }
    closed?.close()
  }

  function reopen() {
    report('')
    void close()
    return load()
  }

  function closeHistory() {
    list.hidden = past.hidden = true
    present.hidden = false
    pastWord?.close()
    pastWord = undefined
    events.onRequestHistoryClose?.()
  }

  const store = async () => saving?.store()
  // Whoever presses a button of the page next wants the document as it stands.
  present.addEventListener('focusout', () => void store().catch(() => {}))
  // The Enter that ends Chinese typing is no new paragraph.
  present.addEventListener('keydown', event => event.key === 'Enter' && event.isComposing && event.stopPropagation(), true)
  void load()

  return {
    store,

    destroyEditor() {
      frame.remove()
      pastWord?.close()
      return close()
    },

    refreshHistory({ history = [] }: { history?: Version[] }) {
      const entries = history.map(({ version, user, created }) => {
        const entry = button(`版本 ${version}`, () => {
          for (const each of entries) each.ariaCurrent = String(each === entry)
          events.onRequestHistoryData?.({ data: version })
        })
        entry.append(element('small', { textContent: `${user}　${created}` }))
        return entry
      })
      list.replaceChildren(element('div', {}, '历史版本', button('关闭', closeHistory)), ...entries.toReversed())
      list.hidden = false
    },

    async setHistoryData({ content }: { content: string }) {
      present.hidden = true
      past.hidden = false
      pastWord?.close()
      const sheet = element('div', {})
      past.replaceChildren(sheet)
      try {
        const version = await contentOf(content)
        if (sheet.isConnected) pastWord = showWord(sheet, version)
      } catch (error) {
        sheet.replaceWith(element('div', { className: 'notice', textContent: (error as Error).message }))
      }
    },
  }
}

async function contentOf(address: string) {
  return new Uint8Array(await (await request(address)).arrayBuffer())
}
