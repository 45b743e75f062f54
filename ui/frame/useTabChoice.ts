import { ref, watch, type Ref } from 'vue'
import { usePage } from '@/ui/core/page'
import { useTagsViewStore } from '@/ui/core/stores/tags-view'

type Choices = Record<string, unknown>

/** The choices made in each tab, which are forgotten when it is closed. */
const kept = new WeakMap<object, Choices>()

/** A choice, such as of a view, that stays when the tab changes to another record, until the tab is closed. */
export function useTabChoice<Value>(name: string, first: Value): Ref<Value> {
  const { path } = usePage()
  const tags = useTagsViewStore()

  function choices(): Choices {
    const tab = tags.views.find(view => view.path === path)
    // A fresh page starts anew, and so do its choices.
    if (!tab || tab.meta.fresh) return {}
    if (!kept.has(tab)) kept.set(tab, {})
    return kept.get(tab)!
  }

  const choice = ref(choices()[name] ?? first) as Ref<Value>
  watch(choice, value => choices()[name] = value)
  return choice
}
