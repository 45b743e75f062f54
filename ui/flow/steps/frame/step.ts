import type { VNodeChild } from 'vue'
import type { Id, ResponseEnvelope } from '@/contract/envelope'
import type { ProjectDetail } from '@/contract/projects/project'
import type { WorkConfirmOptions } from '@/ui/kit/dialogs/WorkConfirm'
import type { FormField } from '@/ui/kit/form/field'
import type { Result } from '../../LhAgreenResult.vue'

/** All that a step's page has loaded. The step's definition decides by it what to show. */
export interface StepState<Stored, Form> {
  instId: Id
  /** "edit" to work on the step, "watch" to see or judge it, "0" if the link doesn't say. */
  mode: string
  detail: ProjectDetail
  stored: Stored
  form: Form
}

export interface StepAction<Stored, Form, State = StepState<Stored, Form>> {
  label: string | ((state: State) => string)
  when: (state: State) => boolean
  /** Whether the button leads to the next step, goes another way, or takes a finished step back, to be corrected. */
  look: 'next' | 'other' | 'back'
  /** The button stands at the far end of the row. */
  apart?: boolean
  /** The action sends nothing from the form, as verdicts and withdrawals do. All other actions need a valid form. */
  formless?: boolean
  /** Asks for an opinion to send along. */
  opinion?: { title: string, returnsTo?: (state: State) => string }
  /** A question that the user has to confirm right before anything is sent. */
  question?: WorkConfirmOptions
  send?: (state: State, opinion: string) => Promise<ResponseEnvelope>
  /** The message after a success. */
  told?: string
  /** The action ends the work on this page. A dialog then shows this result. */
  result?: (state: State) => Omit<Result, 'projName'>
  /** What happens after a success, or at once when nothing is sent. */
  after?: (state: State, loadAll: () => Promise<unknown>) => void
}

/** The page of one step in a project's flow. */
export interface Step<Stored, Form extends object> {
  name: string
  /** Asks for the step's own record. */
  load?: (project: { instId: Id }) => Promise<ResponseEnvelope<Stored>>
  /** The step's own record is loaded before the project. Steps with verdicts ignore this. */
  ownFirst?: boolean
  /** Makes the form's values from the record. The page asks before changed ones are lost, so files that are stored as soon as they are uploaded don't belong here. */
  fill?: (stored: Stored) => Form
  /** Values with which the user begins to work on the step, in place of the record's. */
  start?: (stored: Stored) => Partial<Form>
  /** The form can only be read. */
  readonly?: boolean
  fields?: (state: StepState<Stored, Form>) => FormField<Form>[]
  /** Content that replaces the form and the activity feed beside it. It is created anew at each showing. */
  body?: (state: StepState<Stored, Form>) => VNodeChild
  actions: StepAction<Stored, Form>[]
}
