/*
 * The script that the client loads from a document server: `DocsAPI.DocEditor(elementId, configuration)` opens a document in a page
 * element. The editor itself is large, and comes with the first document.
 */
(() => {
  const { src } = document.currentScript
  let tries = 0
  let editor

  function load() {
    // A browser doesn't try a module's address again that has failed once, so each try has a new one.
    return editor ??= import(new URL(`page/main.js?${tries++}`, src)).catch((error) => {
      editor = undefined
      throw error
    })
  }

  function DocEditor(elementId, configuration) {
    const place = document.getElementById(elementId)
    let opened
    let isClosed = false

    /** Shows a message, at the height where the opened editor shows its own. */
    const tell = (text, ...ways) => {
      const notice = Object.assign(document.createElement('p'), { textContent: text, style: 'padding: calc(18vh + 40px) 16px 0; text-align: center' })
      notice.append(...ways)
      place.replaceChildren(notice)
    }

    async function open() {
      tell('正在打开文档…')
      try {
        const { openDocument } = await load()
        place.replaceChildren()
        if (!isClosed) opened = openDocument(place, configuration)
      } catch {
        tell('文档编辑器打不开，请检查网络后重试　', Object.assign(document.createElement('button'), { type: 'button', textContent: '重试', style: 'color: var(--blue)', onclick: open }))
      }
    }
    void open()

    return {
      destroyEditor() {
        isClosed = true
        return opened?.destroyEditor()
      },
      store: async () => opened?.store(),
      refreshHistory: history => opened?.refreshHistory(history),
      setHistoryData: version => opened?.setHistoryData(version),
    }
  }

  globalThis.DocsAPI = { DocEditor }
})()
