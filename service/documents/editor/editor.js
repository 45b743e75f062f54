/*
 * A small document editor, loaded by the client as a script of its own: it shows a document as pages of plain
 * paragraphs and saves what is typed. `DocsAPI.DocEditor(elementId, configuration)` opens one in a page element.
 */
(() => {
  const PAGE_BREAK = '\f'
  const SAVE_DELAY = 800

  const style = `
    :host { display: block }
    * { box-sizing: border-box; margin: 0 }
    .editor { display: flex; flex-direction: column; height: 100%; min-height: 240px; font: 13px/1.6 var(--font, sans-serif);
      color: var(--ink, #262626); background: var(--page, #f3f5fa) }
    header { display: flex; align-items: center; gap: 12px; flex: none; height: 40px; padding: 0 16px;
      background: var(--sheet, #fff); border-bottom: 1px solid var(--line, #e6e9f2) }
    header b { flex: 1; overflow: hidden; font-weight: 600; text-overflow: ellipsis; white-space: nowrap }
    [role=status] { color: var(--ink-2, #595959) }
    [role=status].failed { color: var(--red-ink, #c71a00) }
    button, a { padding: 0; border: 0; background: none; color: var(--blue, #3450ff); font: inherit; text-decoration: none; cursor: pointer }
    button:hover, a:hover { text-decoration: underline }
    button:focus-visible, a:focus-visible { outline: 2px solid var(--blue, #3450ff); outline-offset: 2px; border-radius: 2px }
    main { display: flex; flex: 1; min-height: 0 }
    .desk { flex: 1; overflow: auto; padding: 24px }
    .sheet { max-width: 794px; min-height: 1123px; margin: 0 auto 24px; padding: 88px 96px; background: var(--sheet, #fff);
      font: 16px/2 "SimSun", "Songti SC", "Noto Serif CJK SC", serif; white-space: pre-wrap; overflow-wrap: anywhere; outline: 0 }
    .sheet::first-line { font-size: 22px; font-weight: 700 }
    .notice { display: grid; justify-items: center; gap: 12px; padding-top: 18vh; text-align: center }
    aside { flex: none; width: 240px; overflow: auto; padding: 12px; background: var(--sheet, #fff); border-left: 1px solid var(--line, #e6e9f2) }
    aside div { display: flex; justify-content: space-between; padding: 4px 8px 8px; font-weight: 600 }
    aside .version { display: block; width: 100%; padding: 8px; border-radius: 6px; color: inherit; text-align: left; text-decoration: none }
    aside .version:hover { background: var(--sunk, #f7f8fc) }
    aside .version[aria-current=true] { background: var(--blue-soft, #ebedff) }
    aside small { display: block; color: var(--ink-2, #595959); font-size: 12px }
    [hidden] { display: none !important }
  `

  /** Saves that are on their way: a document opened meanwhile waits for them, or it would show the text before. */
  const saving = new Set()

  function element(tag, properties = {}, ...children) {
    const made = Object.assign(document.createElement(tag), properties)
    made.append(...children)
    return made
  }

  async function request(address, options) {
    const response = await fetch(address, options)
    const answer = await response.json()
    if (!response.ok) throw new Error(answer.message)
    return answer
  }

  function DocEditor(elementId, { document: file, editorConfig = {}, events = {}, width = '100%', height = '100%' }) {
    const place = document.getElementById(elementId)
    Object.assign(place.style, { width, height })
    const root = place.shadowRoot ?? place.attachShadow({ mode: 'open' })
    const writing = editorConfig.mode === 'edit'
    const status = element('span', { role: 'status' })
    const versions = element('button', { type: 'button', textContent: '历史版本', hidden: !events.onRequestHistory, onclick: () => events.onRequestHistory() })
    const desk = element('div', { className: 'desk' })
    const past = element('div', { className: 'desk', hidden: true })
    const list = element('aside', { hidden: true })
    root.replaceChildren(
      element('style', { textContent: style }),
      element('div', { className: 'editor' },
        element('header', {}, element('b', { textContent: file.title, title: file.title }), status, versions),
        element('main', {}, desk, past, list)),
    )

    let sheets = []
    let timer
    let changed = false

    function sheet(text, editable) {
      const page = element('div', { className: 'sheet', textContent: text })
      if (editable) Object.assign(page, { contentEditable: 'plaintext-only', role: 'textbox', ariaMultiLine: 'true', ariaLabel: file.title, spellcheck: false })
      return page
    }

    function pagesOf(paragraphs) {
      return paragraphs.join('\n').split(/\n?\f\n?/)
    }

    function notice(text, ...more) {
      return element('div', { className: 'notice' }, element('p', { textContent: text }), ...more)
    }

    async function load() {
      desk.replaceChildren(notice('正在打开文档…'))
      try {
        await Promise.allSettled(saving)
        const { paragraphs } = await request(file.content)
        sheets = paragraphs ? pagesOf(paragraphs).map(page => sheet(page, writing)) : []
        desk.replaceChildren(...(paragraphs
          ? sheets
          : [notice(`「${file.title}」不是 Word 文档（.docx），请下载后查看`, element('a', { href: file.download, textContent: '下载文件' }))]))
        events.onDocumentReady?.()
      } catch (error) {
        desk.replaceChildren(notice(error.message || '文档打开失败', element('button', { type: 'button', textContent: '重新打开', onclick: load })))
      }
    }

    function report(text, failed = false) {
      status.textContent = text
      status.className = failed ? 'failed' : ''
    }

    function save() {
      clearTimeout(timer)
      if (!changed) return
      changed = false
      report('正在保存…')
      // Behind another tab the document is hidden, and `innerText` would find it empty.
      desk.style.visibility = 'visible'
      const paragraphs = sheets.map(page => page.innerText.replace(/\n$/, '')).join(`\n${PAGE_BREAK}\n`).split('\n')
      desk.style.visibility = ''
      const body = JSON.stringify({ paragraphs })
      // One after the other: what is saved last must be what was typed last.
      const sent = Promise.allSettled(saving)
        .then(() => request(file.content, { method: 'POST', headers: { 'Content-Type': 'application/json' }, body }))
        .then(({ saved }) => report(`已保存 ${saved.slice(11, 16)}`))
        .catch((error) => {
          changed = true
          report(`保存失败：${error.message}`, true)
        })
        .finally(() => saving.delete(sent))
      saving.add(sent)
    }

    desk.addEventListener('input', () => {
      changed = true
      clearTimeout(timer)
      timer = setTimeout(save, SAVE_DELAY)
    })
    // Whoever presses a button of the page next wants the document as it stands.
    desk.addEventListener('focusout', save)
    addEventListener('pagehide', save)
    load()

    function closeHistory() {
      list.hidden = past.hidden = true
      desk.hidden = false
      events.onRequestHistoryClose?.()
    }

    return {
      destroyEditor() {
        save()
        removeEventListener('pagehide', save)
        root.replaceChildren()
      },

      refreshHistory({ history = [] }) {
        const entries = history.map(({ version, user, created }) => {
          const entry = element('button', { type: 'button', className: 'version' }, `版本 ${version}`, element('small', { textContent: `${user}　${created}` }))
          entry.onclick = () => {
            for (const each of entries) each.ariaCurrent = String(each === entry)
            events.onRequestHistoryData?.({ data: version })
          }
          return entry
        })
        list.replaceChildren(
          element('div', {}, '历史版本', element('button', { type: 'button', textContent: '关闭', onclick: closeHistory })),
          ...entries.toReversed())
        list.hidden = false
      },

      async setHistoryData({ content }) {
        save()
        desk.hidden = true
        past.hidden = false
        try {
          const { paragraphs } = await request(content)
          past.replaceChildren(...(paragraphs ? pagesOf(paragraphs).map(page => sheet(page, false)) : [notice('该版本不是 Word 文档（.docx），无法显示')]))
        } catch (error) {
          past.replaceChildren(notice(error.message || '历史版本打开失败'))
        }
      },
    }
  }

  globalThis.DocsAPI = { DocEditor }
})()
