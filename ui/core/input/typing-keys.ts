/** Decides what each key is for. `keepWordsFromButtons` comes first, since no rule after `keepTypingKeys` hears the letters that an input method takes. */
export function assignKeys(): void {
  keepWordsFromButtons()
  keepTypingKeys()
  keepEnterInPlace()
  tellCascader()
}

/** While a Chinese word is being typed, Enter and Escape belong to the input method: they close no dialog and send no form. */
function keepTypingKeys(): void {
  window.addEventListener('keydown', (event) => {
    // `keyCode` 229 is what Windows sends with the key that ends a word.
    if (event.isComposing || event.keyCode === 229) event.stopImmediatePropagation()
  }, true)
}

/**
 * An Enter is for what had the focus as it went down. It doesn't press what took the focus since, such as the button of
 * a question that it has raised itself. Held, it only adds lines to a text: a button would be pressed over and over.
 */
function keepEnterInPlace(): void {
  let place: Element | null = null

  for (const type of ['keydown', 'keypress', 'keyup'] as const) {
    window.addEventListener(type, (event) => {
      if (event.key !== 'Enter') return
      if (type === 'keydown' && !event.repeat) place = document.activeElement
      else if (type === 'keyup') place = null
      else if (document.activeElement !== place || event.repeat && !hasLines(place)) {
        event.preventDefault()
        event.stopImmediatePropagation()
      }
    }, true)
  }
}

const hasLines = (field: Element | null) => field?.matches('textarea') || (field as HTMLElement | null)?.isContentEditable

/** People who type pause no longer than this between two words, in milliseconds. */
const PAUSE = 2000
const LEADS_ON = /^(Tab|Escape|Arrow.*|Home|End|Page.*)$/
const PRESSES = /^( |Enter|Backspace)$/

/**
 * People who don't see that the focus has left their text go on typing. The space that ends a Chinese word would press the
 * button that has the focus now, and delete, send or close what nobody meant to. On a tab, Backspace would close the page.
 */
function keepWordsFromButtons(): void {
  /** The last letter that was typed outside of any field, unless something else has taken it, such as an open list that is searched by letters. */
  let letter: KeyboardEvent | undefined
  /** Whether the space or Enter that ends the word is still to come. */
  let isOpen = false
  /** Keys that belong to the word: until they are released, they press no button. */
  const spent = new Set<string>()

  function forget() {
    letter = undefined
    isOpen = false
  }

  window.addEventListener('pointerdown', forget, true)
  window.addEventListener('keydown', (event) => {
    const { key, repeat, timeStamp } = event
    if (!repeat) spent.delete(key)
    if (LEADS_ON.test(key) || document.activeElement?.matches(':read-write, select')) {
      forget()
    } else if (isLetter(event)) {
      letter = event
      isOpen = true
    } else if (PRESSES.test(key) && !repeat && letter && !letter.defaultPrevented && (isOpen || timeStamp - letter.timeStamp < PAUSE)) {
      spent.add(key)
      isOpen &&= key === 'Backspace'
    }
  }, true)

  for (const type of ['keydown', 'keypress', 'keyup'] as const) {
    window.addEventListener(type, (event) => {
      if (!spent.has(event.key)) return
      if (type === 'keyup') spent.delete(event.key)
      event.preventDefault()
      event.stopImmediatePropagation()
    }, true)
  }
}

/** Of some input methods one learns only that they have taken the key, by its code 229. */
const isLetter = ({ key, keyCode, ctrlKey, altKey, metaKey }: KeyboardEvent) =>
  keyCode === 229 || key.length === 1 && key !== ' ' && !ctrlKey && !altKey && !metaKey

/** Escape in the open list of a standard cascading choice would hide it without telling the field, which then takes no notice of the next press or click. */
function tellCascader(): void {
  window.addEventListener('keydown', (event) => {
    const field = document.querySelector<HTMLElement>('.el-cascader [aria-expanded=true]')
    if (event.key !== 'Escape' || !field || !(event.target as Element).closest('.el-cascader__dropdown')) return
    event.stopImmediatePropagation()
    field.focus()
    field.dispatchEvent(new KeyboardEvent('keydown', event))
  }, true)
}
