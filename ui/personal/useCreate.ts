import { createGlobalState } from '@vueuse/core'
import { reactive, toRefs } from 'vue'
import type { LocationQueryRaw } from 'vue-router'
import type { Id } from '@/contract/envelope'
import { useRouter } from '@/ui/core/router/router'
import { ownedState } from '@/ui/core/stores/owned'
import { useTagsViewStore } from '@/ui/core/stores/tags-view'
import { giveUpEdits } from '@/ui/frame/useEditConfirm'
import { useTagOperate } from '@/ui/frame/useTagOperate'

export const WIZARD = '/person-workbench/createBidProject'

const titleMap = ['创建投标项目', '选择投标企业资料', '一键填充标书', '创建成功'] as const

/** A project that the service holds already. */
interface Taken {
  instId: Id
  projCode: string
  entId?: Id
}

interface Creation {
  /** Index in `titleMap`. */
  step: 0 | 1 | 2 | 3
  /** The project that is being created or taken up. */
  instId: Id | undefined
  /** The chosen data folder. */
  entId: Id | undefined
  /** The tender's code, with which the service looks for duplicates. */
  projCode: string
  /** The user has agreed to go on with a duplicate. */
  checked: boolean
  /** Whether the warning of a duplicate is shown. */
  visible: boolean
}

const fresh = (): Creation => ({ step: 0, instId: undefined, entId: undefined, projCode: '', checked: false, visible: false })

/** The state of the wizard that creates personal bid projects. Its steps share it with the pages that open it. */
export const useCreate = createGlobalState(() => {
  const creation = reactive(fresh())
  // The wizard may still be open when the user signs out. It stays on its step, since another one would send requests without a user.
  ownedState(() => { Object.assign(creation, fresh(), { step: creation.step }) })

  /** Begins a new project with the form, an existing one with the first step that it lacks. */
  function begin(taken?: Taken): void {
    Object.assign(creation, fresh(), taken, { step: !taken ? 0 : taken.entId ? 2 : 1 })
  }

  /**
   * Opens the wizard for a new project, or for one that the service has already. If it is open, the user is asked first
   * whether to give up what they have typed there. Answers whether the wizard was opened.
   */
  async function startWizard(taken?: Taken, query: LocationQueryRaw = {}): Promise<boolean> {
    if (!await giveUpEdits([WIZARD])) return false
    useTagOperate().tabRemove(WIZARD)
    begin(taken)
    await useRouter().push({ path: WIZARD, query: taken ? { instId: String(taken.instId), ...query } : query })
    return true
  }

  /** Opens the wizard for a new project. If its form is open already, what was typed there stays. */
  async function createProject(): Promise<void> {
    const isTyping = creation.step === 0 && creation.instId && useTagsViewStore().views.some(view => view.path === WIZARD)
    if (isTyping) await useRouter().push(WIZARD)
    else await startWizard()
  }

  return { ...toRefs(creation), titleMap, begin, startWizard, createProject }
})
