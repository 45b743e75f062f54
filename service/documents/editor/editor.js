globalThis.DocsAPI = {}
