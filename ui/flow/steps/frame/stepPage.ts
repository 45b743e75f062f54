import { defineComponent, h } from 'vue'
import type { Step } from './step'
import StepPage from './StepPage.vue'

/** Makes a screen of a step's definition. */
export const stepPage = <Stored, Form extends object>(step: Step<Stored, Form>) =>
  defineComponent(() => () => h(StepPage<Stored, Form>, { step }))
