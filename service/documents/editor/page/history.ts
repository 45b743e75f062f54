/*
 * Lists a document's earlier versions beside it and puts a chosen one in the place of the present
 * text, which is only hidden meanwhile. A click on an entry merely reports its number; the version
 * appears once `open` is called with an address. Whatever `open` showed last is closed before the
 * next one is loaded, and by `close`.
 */
import { button, element } from './elements'
import { contentOf } from './requests'
import { showWord, type WordDocument } from './word'

export interface Version { version: number, user: string, created: string }

export interface HistoryEvents {
  onRequestHistory?: () => void
  onRequestHistoryData?: (event: { data: number }) => void
  onRequestHistoryClose?: () => void
}

/** Earlier versions of a document: their list stands beside it, the chosen one in its place. */
export class History {
  readonly past = element('section', { hidden: true })
  readonly list = element('aside', { hidden: true })
  private word: WordDocument | undefined

  constructor(private readonly present: HTMLElement, private readonly events: HistoryEvents, private readonly resume: () => void) {}

  show(versions: Version[] = []): void {
    const entries = versions.map(({ version, user, created }) => {
      const entry = button(`版本 ${version}`, () => {
        for (const each of entries) each.ariaCurrent = String(each === entry)
        this.events.onRequestHistoryData?.({ data: version })
      })
      entry.append(element('small', { textContent: `${user}　${created}` }))
      return entry
    })
    // The present text must be visible again before `resume`, because a hidden element can't take
    // the focus.
    const leave = () => {
      this.close()
      this.resume()
      this.events.onRequestHistoryClose?.()
    }
    // The last version given comes on top: 1, 2, 3 are listed as 3, 2, 1.
    this.list.replaceChildren(element('div', {}, '历史版本', button('关闭', leave)), ...entries.toReversed())
    this.list.hidden = false
  }

  async open(address: string): Promise<void> {
    this.present.hidden = true
    this.past.hidden = false
    this.word?.close()
    const sheet = element('div', {})
    // Does nothing once another call has replaced `sheet`, so a late failure can't cover the
    // version chosen since.
    const give = (reason: string) => sheet.replaceWith(element('div', { className: 'notice', textContent: reason }))
    this.past.replaceChildren(sheet)
    try {
      const content = await contentOf(address)
      // Another version may have been chosen meanwhile.
      if (sheet.isConnected) this.word = showWord(sheet, content, { onFailure: () => give('该版本不能在这里查看') })
    } catch (error) {
      give((error as Error).message)
    }
  }

  close(): void {
    this.list.hidden = this.past.hidden = true
    this.present.hidden = false
    this.word?.close()
    this.word = undefined
  }
}
