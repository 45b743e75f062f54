/*
 * Turns the step numbers shared through `useEnterpriseHook` into the component to show, and
 * follows them as they change.
 */
import { computed } from 'vue'
import BindEnterprises from './guide/BindEnterprises.vue'
import ChoiceType from './guide/ChoiceType.vue'
import CreateSuccess from './guide/CreateSuccess.vue'
import EnterpriseInfo from './guide/EnterpriseInfo.vue'
import ReviewFailed from './guide/ReviewFailed.vue'
import SupplementNotice from './guide/SupplementNotice.vue'
import WelcomeToUse from './guide/WelcomeToUse.vue'
import { useEnterpriseHook } from './useEnterpriseHook'

/** The component for the step of the guide that the user has reached. */
export function useGuideStep() {
  const { activeStep, activeSecondStep, activeThirdStep } = useEnterpriseHook()
  // The positions must match the numbers documented in `useEnterpriseHook`. With `activeStep` 2
  // and `activeSecondStep` 2 the result is `ReviewFailed`; `activeThirdStep` counts only while
  // `activeStep` is 3.
  return computed(() => [
    ChoiceType,
    BindEnterprises,
    [EnterpriseInfo, CreateSuccess, ReviewFailed, WelcomeToUse][activeSecondStep.value],
    [SupplementNotice, CreateSuccess, ReviewFailed, WelcomeToUse][activeThirdStep.value],
  ][activeStep.value])
}
