const SEARCH = '.docx-nav__search-input'
const WRITING = `.docx-pages, ${SEARCH}`
const FIELDS = '.docx-pages, input:not([type=checkbox], [type=radio]), select, textarea'
/** The area around the pages, with the scroll bars. */
const GROUND = '.sheets, .sheets > :has(.docx-pages)'
/** Menus, dialogs and the like: what has the focus there keeps it, since it listens to the arrow keys or Escape. */
const OPENED = '.docx-image-selection-overlay, dialog, [aria-modal=true], [role=menu], [role=grid]'

/**
 * Where a click in the editor, Enter or Escape leaves the keyboard's focus nowhere, the text or the search field gets it back at once, whichever had it
 * last: at the next key only, an input method would lose its first letter. Returns a function that gives the focus back on other occasions.
 */
export function keepKeys(editor: HTMLElement, write: () => void): () => void {
  let last: Element | null = null

  function remember() {
    const { activeElement } = document
    // Fields outside the editor count, too: a comment may be written beside the document.
    if (activeElement?.matches(editor.contains(activeElement) ? WRITING : FIELDS)) last = activeElement
  }

  function giveBack() {
    // Fields outside the editor may open something when they get the focus, so of these only textareas get it back.
    if (last?.matches(`${SEARCH}, textarea`)) (last as HTMLElement).focus({ preventScroll: true })
    if (last?.matches('.docx-pages') || last?.checkVisibility() === false) write()
  }

  function look() {
    const { activeElement, body } = document
    if (activeElement?.matches('.docx-pages[contenteditable=true]')) {
      // A closing dialog leaves the browser's own caret outside the text, where it takes no letters.
      if (activeElement.contains(getSelection()!.anchorNode)) return
      (activeElement as HTMLElement).blur()
    } else if (activeElement !== body && (!editor.contains(activeElement) || activeElement?.closest(`${FIELDS}, ${OPENED}`)?.checkVisibility())) return
    giveBack()
  }

  editor.addEventListener('focusin', remember)
  editor.addEventListener('pointerdown', ({ target }) => {
    remember()
    const press = new AbortController()
    const end = () => {
      press.abort()
      if (!(target as Element).closest('.docx-pages')) look()
      // A table of contents takes no letters. What is typed after a click there gets nowhere else either.
      else if (document.activeElement === document.body) last = null
    }
    for (const type of ['pointerup', 'pointercancel']) addEventListener(type, end, { capture: true, signal: press.signal })
  }, true)
  // On a press beside the page, the browser would move the caret.
  editor.addEventListener('mousedown', (event) => {
    if ((event.target as Element).matches(GROUND) && document.activeElement?.matches(WRITING)) event.preventDefault()
  }, true)
  // Waits until the click or key has closed a menu or dialog: a text that got the focus sooner would take the Enter for its own.
  editor.addEventListener('click', () => setTimeout(look), true)
  editor.addEventListener('keydown', ({ key, isComposing }) => /^(Enter|Escape)$/.test(key) && !isComposing && setTimeout(look), true)
  // A menu that the mouse wheel closes leaves the focus nowhere, too. A click or the Tab key takes the focus elsewhere.
  editor.addEventListener('focusout', ({ target, relatedTarget }) =>
    !relatedTarget && (target as Element).closest('[role=menu]') && !document.body.matches(':active') && setTimeout(look))
  return giveBack
}
