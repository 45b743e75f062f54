import { createGlobalState } from '@vueuse/core'
import { reactive, toRefs } from 'vue'
import type { LocationQueryRaw } from 'vue-router'
import type { Id } from '@/contract/envelope'
import { useRouter } from '@/ui/core/router/router'
import { ownedState } from '@/ui/core/stores/owned'
import { giveUpEdits } from '@/ui/frame/useEditConfirm'
import { useTagOperate } from '@/ui/frame/useTagOperate'

export const WIZARD = '/person-workbench/createBidProject'

const titleMap = ['创建投标项目', '选择投标企业资料', '一键填充标书', '创建成功'] as const

interface Creation {
  /** Place in `titleMap`. */
  step: 0 | 1 | 2 | 3
  /** The project that is being created or taken up. */
  instId: Id | undefined
  /** The chosen data folder. */
  entId: Id | undefined
  /** Sent with the search for duplicates. */
  projCode: string
  /** The user has agreed to go on with a duplicate. */
  checked: boolean
  /** Whether the warning of a duplicate is shown. */
  visible: boolean
  loading: boolean
}

const fresh = (): Creation => ({ step: 0, instId: undefined, entId: undefined, projCode: '', checked: false, visible: false, loading: false })

/** Where the wizard for personal bid projects stands. Its steps share it with the screens that open it. */
export const useCreate = createGlobalState(() => {
  const creation = reactive(fresh())
  ownedState(() => { Object.assign(creation, fresh()) })

  /**
   * Opens the wizard for a new project, or for one that the service holds already. What an open one holds is given up
   * first, or left as it is where its user wants to stay: answers whether the wizard has been opened.
   */
  async function startWizard(taken?: { instId: Id, projCode: string }, query: LocationQueryRaw = {}): Promise<boolean> {
    if (!await giveUpEdits([WIZARD])) return false
    useTagOperate().tabRemove(WIZARD)
    Object.assign(creation, fresh(), taken && { ...taken, step: 1 })
    await useRouter().push({ path: WIZARD, query: taken ? { instId: String(taken.instId), ...query } : query })
    return true
  }

  return { ...toRefs(creation), titleMap, startWizard }
})
