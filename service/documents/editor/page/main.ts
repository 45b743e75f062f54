import wordStyle from '@docx-editor.dev/core/styles/editor.css?inline'
import { button, element } from './elements'
import frameStyle from './frame.css?inline'
import { History, type HistoryEvents, type Version } from './history'
import { contentOf, Refused } from './requests'
import { Saving } from './saving'
import { showWord, type WordDocument } from './word'

interface Configuration {
  document: { key: string, isPart: boolean, title: string, content: string, address: string, download: string }
  editorConfig?: { mode?: string, user?: { id: string } }
  width?: string
  height?: string
  events?: HistoryEvents & {
    onDocumentReady?: () => void
    /** Whether something is typed that isn't stored, also after the document was closed. */
    onUnsaved?: (event: { data: boolean }) => void
    /** The user opens the document again after a text was refused. `data` tells whether it can still be written to. Unless the page answers that it has opened it, the editor does. */
    onReopen?: (event: { data: boolean }) => Promise<boolean> | undefined
  }
}

document.head.append(element('style', { textContent: wordStyle + frameStyle }))

/** The service's answer once the user's sign-in, account or membership in the company has ended. */
const ENDED = 401
const NOT_WORD = 415

const OPENING = '正在打开文档…'

/** Closed documents that are still being saved: opened again before that is done, they would show their former text. */
const leaving = new Map<string, Promise<unknown>>()

export function openDocument(place: HTMLElement, { document: file, editorConfig, events = {}, width = '100%', height = '100%' }: Configuration) {
  let writing = editorConfig?.mode === 'edit'
  const status = element('span', { role: 'status' })
  const warning = element('p', { role: 'alert', hidden: true })
  const present = element('section', {})
  const history = new History(present, events, () => word?.resume())
  const name = element('b', { textContent: file.title, title: file.title })
  let isOnName = false
  /** After a click beside the text, one can write on at once, also where the click closes a menu. The document's name can still be marked. */
  const writeOn = {
    onmousedown(press: MouseEvent) {
      isOnName = press.target === name
      if (!isOnName) press.preventDefault()
    },
    // A click on marked words unmarks them only after this event.
    onclick: () => setTimeout(() => {
      if (document.activeElement === document.body && !(isOnName && getSelection()!.toString())) word?.resume()
    }),
  }
  Object.assign(history.list, writeOn)
  const frame = element('div', { className: 'document-editor' },
    element('header', writeOn, name, status,
      ...events.onRequestHistory ? [button('历史版本', events.onRequestHistory)] : []),
    warning,
    element('main', {}, present, history.past, history.list))
  Object.assign(place.style, { width, height })
  place.append(frame)

  let word: WordDocument | undefined
  let saving: Saving | undefined

  function report(text: string, fault?: Error) {
    const isFinal = fault instanceof Refused
    status.textContent = isFinal ? '保存失败' : text
    status.classList.toggle('failed', !!fault)
    // Below this warning the text stays in sight, to be copied.
    warning.hidden = !isFinal
    if (isFinal) warning.replaceChildren(fault.message, fault.status === ENDED ? '。未保存的内容请先复制，离开后不再保留' : button('重新打开', reopen))
    // Opened again, the document can only be read.
    if (isFinal && fault.status === 403) writing = false
  }

  const notice = (text: string, ...ways: Node[]) => present.replaceChildren(element('div', { className: 'notice' }, text, ...ways))

  /** A hidden frame for a download. What may come in place of the file, such as the browser's page about a lost connection, stays in there. */
  function downloadFrame() {
    const frame = element('iframe', { name: `download-${file.key}`, hidden: true })
    frame.onload = () => {
      // A download loads no page.
      if (frame.contentDocument?.URL === 'about:blank') return
      report('下载失败，请稍后重试', new Error())
      // The frame now holds an error page, from which the browser would refuse another download: a new frame starts clean.
      frame.replaceWith(downloadFrame())
    }
    return frame
  }

  function download() {
    const frame = downloadFrame()
    return element('span', {}, frame, element('a', { href: file.download, target: frame.name, textContent: '下载文件', onclick: () => report('') }))
  }

  /** The file can't be shown, so nothing may be saved over it. */
  function fail() {
    saving = undefined
    notice(file.isPart ? '该文档无法在这里查看和编辑，但会完整保留在标书中' : '该文档不能在这里查看', download())
  }

  async function load() {
    // The browser shows PDF files by itself.
    if (!file.isPart && /\.pdf$/i.test(file.title)) {
      present.replaceChildren(element('iframe', { src: `${file.address}#toolbar=0`, title: file.title }))
      return events.onDocumentReady?.()
    }
    notice(OPENING)
    try {
      await leaving.get(file.key)
      const content = await contentOf(file.content)
      if (!frame.isConnected) return
      const sheet = element('div', {})
      present.replaceChildren(sheet)
      const opened = word = showWord(sheet, content, { writing, reading: `${editorConfig?.user?.id} ${file.key}`, onChange: () => saving?.change(), onFailure: fail })
      if (writing) {
        const mine = saving = new Saving(file.content, opened.save, report, () => events.onUnsaved?.({ data: !mine.isDone }))
      }
      events.onDocumentReady?.()
    } catch (error) {
      const status = error instanceof Refused ? error.status : undefined
      notice((error as Error).message, ...status === NOT_WORD ? [download()] : status === ENDED ? [] : [button('重新打开', load)])
    }
  }

  /** What isn't stored yet is still sent, though nobody sees the document any more. */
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

  async function reopen() {
    report('')
    const closed = close()
    notice(OPENING)
    // The refused text is an earlier version only once it is stored. The page then loads the document with a list that names it.
    await closed
    if (frame.isConnected && !await events.onReopen?.({ data: writing }) && frame.isConnected) await load()
  }

  const store = async () => saving?.store()
  // Whoever leaves the text for a button of the page wants the document as it stands.
  present.addEventListener('focusout', () => void store().catch(() => {}))
  // The editor reports typed text only with its next drawing: whoever closes it before would lose the last words.
  present.addEventListener('beforeinput', ({ target }) => (target as HTMLElement).isContentEditable && word?.takesText() && saving?.change())
  // The Enter that ends Chinese typing is no new paragraph.
  present.addEventListener('keydown', event => event.key === 'Enter' && event.isComposing && event.stopPropagation(), true)
  void load()

  return {
    store,
    destroyEditor() {
      frame.remove()
      history.close()
      return close()
    },
    refreshHistory: (record: { history?: Version[] }) => history.show(record.history),
    setHistoryData: ({ content }: { content: string }) => history.open(content),
  }
}
