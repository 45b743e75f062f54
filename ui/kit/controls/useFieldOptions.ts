import { get } from 'lodash-es'
import { shallowReactive } from 'vue'
import type { ControlField } from './field'

/** The options that the fields of a form or a search load: once, and again when a list that came to nothing is opened. */
export function useFieldOptions<Field extends ControlField>(fields: readonly Field[], keyOf: (field: Field) => string, usualPath = '') {
  const options = shallowReactive<Record<string, readonly object[]>>({})
  const loading = shallowReactive<Record<string, boolean>>({})
  const lacking = new Set<string>()

  async function load(field: Field) {
    if (!field.request) return
    const key = keyOf(field)
    const path = field.requestDataKey || usualPath
    lacking.add(key)
    loading[key] = true
    try {
      const reply = await field.request(field.requestParams ?? {})
      // Its owner has set others meanwhile.
      if (!lacking.has(key)) return
      const list: unknown = path ? get(reply, path) : reply
      // A refusal comes with no list.
      if (Array.isArray(list)) setFieldOptions(key, list)
      else options[key] = []
    } catch {
      // The request has told the user; the field keeps the options it had.
    } finally {
      loading[key] = false
    }
  }

  function setFieldOptions(key: string, list: readonly object[] = []) {
    lacking.delete(key)
    options[key] = list
  }

  /** A list was opened and found empty. */
  function retry(field: Field) {
    const key = keyOf(field)
    if (!lacking.has(key) || loading[key]) return
    // Of several with one key only one may ask.
    void load(field.request ? field : fields.find(each => each.request && keyOf(each) === key) ?? field)
  }

  for (const field of fields) void load(field)
  return { options, loading, setFieldOptions, retry }
}
