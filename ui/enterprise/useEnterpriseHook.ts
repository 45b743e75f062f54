import { createGlobalState } from '@vueuse/core'
import { computed, defineComponent, h, ref, shallowRef, type Component } from 'vue'
import type { Certification } from '@/contract/companies/certification'
import Unbuilt from '@/ui/frame/Unbuilt.vue'

const unbuilt = (title: string) => defineComponent(() => () => h(Unbuilt, { title }))

/** The steps by their numbers. */
const steps: Component[] = ['创建/加入企业', '加入企业', '企业认证', '补充认证信息'].map(unbuilt)

/** Where the user stands on the way to a certified company. The dialog and its steps share it. */
export const useEnterpriseHook = createGlobalState(() => {
  const visible = ref(false)
  const loading = ref(false)
  /** The current company's certification is being supplemented. */
  const suppleType = ref(false)
  /** The user created that company. */
  const isMainUser = ref(false)
  const activeStep = ref(0)
  const activeSecondStep = ref(0)
  const activeThirdStep = ref(0)
  const entInfo = shallowRef<Partial<Certification>>({})
  const activeCom = computed(() => steps[activeStep.value])

  function reset(): void {
    visible.value = suppleType.value = false
    activeStep.value = activeSecondStep.value = activeThirdStep.value = 0
  }

  return { visible, loading, suppleType, isMainUser, activeStep, activeSecondStep, activeThirdStep, entInfo, activeCom, reset }
})
