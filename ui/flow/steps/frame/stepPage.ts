import { defineComponent, h } from 'vue'
import type { Step } from './step'
import StepPage from './StepPage.vue'

/** Makes a page component from the definition of a step. */
export const stepPage = <Stored, Form extends object>(step: Step<Stored, Form>) =>
  defineComponent(() => () => h(StepPage<Stored, Form>, { step }))
