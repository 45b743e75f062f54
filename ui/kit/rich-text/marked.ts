import { Jodit } from 'jodit'
import type { Table } from 'jodit/types/modules/table/table'
import type { IJodit } from 'jodit/types/types'

/** The picture, in a link or not, if the range holds nothing else. */
function onlyPicture({ startContainer, startOffset, endContainer, endOffset }: Range): HTMLElement[] {
  const only = startContainer === endContainer && endOffset === startOffset + 1 && startContainer.childNodes[startOffset]
  if (!(only instanceof HTMLElement) || only.textContent) return []
  return only.matches('img') ? [only] : [...only.querySelectorAll<HTMLElement>('a > img:only-child')]
}

/**
 * With several cells or a picture selected, buttons and Ctrl+C act on these, but what is typed goes into the first cell or behind the picture.
 * A browser has one selection for both, and can't select several cells: the editor's tools get a selection of their own.
 * The returned function ends it; call it before something is put into the text.
 */
export function keepMarked(editor: IJodit): () => void {
  const { s, e, editor: text } = editor
  const table = editor.getInstance<Table>('Table', editor.o)
  const native = () => editor.ew.getSelection()
  const cells = () => [...text.querySelectorAll<HTMLTableCellElement>('td, th')]
  let marked: HTMLElement[] = []

  const current = () => {
    const there = marked.filter(each => text.contains(each))
    return there.length > 1 || there[0]?.matches('img') ? there : []
  }

  const rangeOf = (node: HTMLElement) => {
    const range = editor.ed.createRange()
    if (node.matches('img')) range.selectNode(node)
    else range.selectNodeContents(node)
    return range
  }

  /** Puts the browser's own selection where typing is to go. */
  function settle() {
    const [first] = current()
    if (!first) return
    const range = rangeOf(first)
    if (first.matches('img')) {
      range.setEndAfter(first.closest('a') ?? first)
      range.collapse()
    }
    native()?.removeAllRanges()
    native()?.addRange(range)
  }

  const showCells = () => current().forEach(each => each.matches('img') || table.addSelection(each as HTMLTableCellElement))

  function end() {
    marked.forEach(each => each.matches('img') || table.removeSelection(each as HTMLTableCellElement))
    marked = []
  }

  // While the mouse selects cells, the editor would put a block into them for a moment, which undoing might bring back.
  const { createInside } = editor
  const fromHTML = createInside.fromHTML.bind(createInside)
  createInside.fromHTML = (markup, ...rest) => markup.includes('width:0;height:0') ? createInside.fragment() as Node as never : fromHTML(markup, ...rest)

  Object.defineProperty(s, 'sel', {
    get: () => {
      const own = native()
      const ranges = current().map(rangeOf)
      if (!own || !ranges.length) return own
      const [{ startContainer: anchorNode, startOffset: anchorOffset, endContainer: focusNode, endOffset: focusOffset }] = ranges
      const view = { rangeCount: ranges.length, getRangeAt: (at: number) => ranges[at], isCollapsed: false, anchorNode, anchorOffset, focusNode, focusOffset }
      return new Proxy(own, {
        get(_, key) {
          if (key in view) return view[key as keyof typeof view]
          const value = Reflect.get(own, key, own) as unknown
          return typeof value === 'function' ? value.bind(own) as unknown : value
        },
      })
    },
  })

  const html = Object.getOwnPropertyDescriptor(Object.getPrototypeOf(s), 'html')!.get!
  Object.defineProperty(s, 'html', {
    get: () => {
      const copied = current()
      if (copied.length < 2) return html.call(s) as string
      const rows = [...new Set(copied.map(cell => cell.parentElement))].map(row => copied.filter(cell => cell.parentElement === row))
      return `<table><tbody>${rows.map(row => `<tr>${row.map(cell => cell.outerHTML).join('')}</tr>`).join('')}</tbody></table>`.replaceAll(Jodit.constants.INVISIBLE_SPACE, '')
    },
  })

  e.on('click.marked', ({ target }: MouseEvent) => {
    const chosen = table.getAllSelectedCells()
    marked = cells().filter(cell => chosen.includes(cell))
    if (target instanceof HTMLImageElement && marked.length < 2) s.select(target)
    settle()
    // Undoing a later change selects this again.
    e.fire('internalUpdate')
  })
  // Undoing makes all cells anew: the selected ones are found again by their places.
  let places: number[] = []
  e.on('beforeCommandUndo beforeCommandRedo', () => {
    const before = cells()
    places = current().map(each => before.indexOf(each as HTMLTableCellElement))
  })
  e.on('afterCommand.marked', (command: string) => {
    if (!['undo', 'redo'].includes(command) || places.length < 2) return
    const after = cells()
    marked = places.flatMap(place => after[place] ?? [])
    showCells()
    settle()
  })
  // An emptied cell keeps its height.
  e.on('cut.marked', () => current().forEach(each => each.matches('img') || each.firstChild || each.append(createInside.element('br'))))
  e.on('changeSelection.marked', () => {
    if (!current().length) marked = onlyPicture(s.range)
    settle()
  })
  // The editor forgets the selected cells at a click on its own buttons, at the second change, and at the key that undoes one.
  e.on('outsideClick.marked change.marked keyup.marked', showCells)
  e.on('mousedown', ({ button, target, ctrlKey, metaKey }: MouseEvent) => {
    // The menu that a right click opens acts on the selected cells, too.
    if (button === 2 && current().some(each => !each.matches('img') && each.contains(target as Node))) {
      e.stopPropagation('mousedown')
      return false
    }
    if (!ctrlKey && !metaKey) marked = []
  }, { top: true })
  e.on('paste', end, { top: true })
  e.on(text, 'beforeinput compositionstart', end)
  e.on('blur', ({ relatedTarget }: FocusEvent) => {
    if (!(relatedTarget instanceof Element) || !editor.container.contains(relatedTarget) && !relatedTarget.closest('.jodit-popup')) end()
  }, { top: true })
  e.on('keydown', ({ key, ctrlKey, metaKey, altKey }: KeyboardEvent) => {
    const isCommand = (ctrlKey || metaKey) && key.length === 1 && key.toLowerCase() !== 'a'
    if (!isCommand && !altKey && !['Control', 'Meta', 'Alt', 'Shift', 'Backspace', 'Delete'].includes(key)) end()
  }, { top: true })
  return end
}
