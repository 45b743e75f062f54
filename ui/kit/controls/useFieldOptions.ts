import { get, isEqual } from 'lodash-es'
import { shallowReactive } from 'vue'
import type { ControlField } from './field'

/** The options that the fields of a form or a search load: at once, and again when their list is opened. */
export function useFieldOptions<Field extends ControlField>(fields: readonly Field[], keyOf: (field: Field) => string, usualPath = '') {
  const options = shallowReactive<Record<string, readonly object[]>>({})
  /** Whether options are on their way to a field that has none yet. */
  const loading = shallowReactive<Record<string, boolean>>({})
  const asked = new Set<string>()
  /** The fields whose owner has set other options than the loaded ones. */
  const replaced = new Set<string>()

  async function load(field: Field) {
    const key = keyOf(field)
    if (!field.request || asked.has(key) || replaced.has(key)) return
    const path = field.requestDataKey || usualPath
    asked.add(key)
    loading[key] = !options[key]?.length
    try {
      const reply = await field.request(field.requestParams ?? {})
      const list: unknown = path ? get(reply, path) : reply
      if (replaced.has(key)) return
      // A refusal comes with no list.
      if (!Array.isArray(list)) options[key] ??= []
      // The same options must not be drawn anew under the pointer.
      else if (!isEqual(list, options[key])) options[key] = list
    } catch {
      // The request has told the user; the field keeps the options it had.
    } finally {
      asked.delete(key)
      loading[key] = false
    }
  }

  function setFieldOptions(key: string, list: readonly object[] = []) {
    replaced.add(key)
    options[key] = list
  }

  /** For a list that is opened in a search: others may have added options since. */
  function renew(field: Field) {
    // Of several fields with one key only one may have a request.
    void load(field.request ? field : fields.find(each => each.request && keyOf(each) === keyOf(field)) ?? field)
  }

  /** For a list that is opened in a form: only an empty one is loaded again, since the form may already depend on the options that it got first. */
  function retry(field: Field) {
    if (!options[keyOf(field)]?.length) renew(field)
  }

  for (const field of fields) void load(field)
  return { options, loading, setFieldOptions, renew, retry }
}
