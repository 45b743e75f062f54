import { debounce, type DebounceSettings } from 'lodash-es'

/** `run` calls the function once for a burst of calls; options given replace all three. */
export function useDebounce(func: () => void, wait = 1000, options: DebounceSettings = { leading: false, maxWait: 5000, trailing: true }) {
  return { run: debounce(() => func(), wait, options) }
}
