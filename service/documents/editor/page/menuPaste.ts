/** Makes the menu paste as Ctrl+V does. By itself, it would leave out pictures, and the headings and lists of texts from Word. */
export function pasteByMenu(place: HTMLElement): void {
  place.addEventListener('click', async (event) => {
    const entry = (event.target as Element).closest<HTMLElement>('[data-slot="edit.paste"]')
    if (!entry || !event.isTrusted) return
    event.stopPropagation()
    const { state } = await navigator.permissions.query({ name: 'clipboard-read' as PermissionName })
    // Where the clipboard may not be read, the library's own entry says why.
    if (state === 'denied') return entry.click()
    // Escape closes the menu. A large picture takes seconds: whoever could press the entry again meanwhile would have it twice.
    entry.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }))
    const clipboardData = await readClipboard()
    place.querySelector('.docx-pages')?.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }))
  }, true)
}

async function readClipboard(): Promise<DataTransfer> {
  const clipboard = navigator.clipboard as unknown as { read: (options: { unsanitized: string[] }) => Promise<ClipboardItem[]> }
  const copied = new DataTransfer()
  try {
    for (const item of await clipboard.read({ unsanitized: ['text/html'] })) {
      for (const type of item.types) {
        const content = await item.getType(type)
        if (type.startsWith('image/')) copied.items.add(new File([content], 'picture', { type }))
        else copied.setData(type, await content.text())
      }
    }
  } catch {
    // What was read before the failure still counts: a text comes before its picture.
  }
  return copied
}
