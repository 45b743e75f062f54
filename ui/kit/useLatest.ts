import { getCurrentScope, onScopeDispose } from 'vue'

/**
 * Keeps a late reply from being taken for the newest one. The returned function waits for an answer and gives it back only
 * while no newer question has been asked through it and its owner still exists; a late one, or its
 * failure, comes as `undefined`:
 *
 *     const reply = await latest(getProject({ id }))
 *     if (!reply) return
 */
export function useLatest() {
  let newest = 0
  if (getCurrentScope()) onScopeDispose(() => newest++)

  return async <Answer>(question: Promise<Answer>): Promise<Answer | undefined> => {
    const mine = ++newest
    try {
      const answer = await question
      return mine === newest ? answer : undefined
    } catch (fault) {
      if (mine === newest) throw fault
    }
  }
}
