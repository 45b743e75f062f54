const SEAT = '\u200B'

/** Right behind a picture, a header or a list's number, the browser loses Chinese typing or takes its first letter for final. An invisible sign before the typing prevents that. */
export function seatTyping(editor: HTMLElement): void {
  let seat: Text | undefined
  editor.addEventListener('compositionstart', ({ target }) => {
    // In the search field, the sign would keep the typing from replacing marked words.
    if (!(target as HTMLElement).isContentEditable) return
    const selection = getSelection()
    if (!selection?.isCollapsed || (selection.anchorOffset && selection.anchorNode instanceof Text)) return
    seat = new Text(SEAT)
    selection.getRangeAt(0).insertNode(seat)
    selection.collapse(seat, SEAT.length)
  })
  // Takes the sign out before the library reads the line.
  editor.addEventListener('compositionend', () => {
    if (seat) seat.data = seat.data.replace(SEAT, '')
    seat = undefined
  }, true)
}
