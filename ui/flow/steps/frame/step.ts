import type { VNodeChild } from 'vue'
import type { Id, ResponseEnvelope } from '@/contract/envelope'
import type { ProjectDetail } from '@/contract/projects/project'
import type { WorkConfirmOptions } from '@/ui/kit/dialogs/WorkConfirm'
import type { FormField } from '@/ui/kit/form/field'
import type { Result } from '../../LhAgreenResult.vue'

/** A step's page once everything has come: what its definition goes by. */
export interface StepState<Stored, Form> {
  instId: Id
  /** "edit" to work on the step, "watch" to see or judge it. Openers without a wish say "0". */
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
  /** Stands at the far end. */
  apart?: boolean
  /** Sends nothing of the form, as verdicts and withdrawals do. All else goes on only with a form that passes its rules. */
  formless?: boolean
  /** Asks for an opinion to send along. */
  opinion?: { title: string, returnsTo?: (state: State) => string }
  /** Asked before anything is sent, last of all. */
  question?: WorkConfirmOptions
  send?: (state: State, opinion: string) => Promise<ResponseEnvelope>
  /** What the user is told afterwards. */
  told?: string
  /** The page ends with the action, and tells this. */
  result?: (state: State) => Omit<Result, 'projName'>
  /** What happens after a success, or at once when nothing is sent. */
  after?: (state: State, loadAll: () => Promise<unknown>) => void
}

/** The page of one step in a project's flow. */
export interface Step<Stored, Form extends object> {
  /** What is done here. */
  name: string
  /** Asks for the step's own record. */
  load?: (project: { instId: Id }) => Promise<ResponseEnvelope<Stored>>
  /** The step's own record is asked for before the project, unless it is judged here. */
  ownFirst?: boolean
  /** What the form shows of the record. Whoever has changed that is asked before it is lost, so files that are stored as soon as they are uploaded don't belong here. */
  fill?: (stored: Stored) => Form
  /** What somebody who works on the step starts from, where that isn't what the record has. */
  start?: (stored: Stored) => Partial<Form>
  /** Nothing is entered here. */
  readonly?: boolean
  fields?: (state: StepState<Stored, Form>) => FormField<Form>[]
  /** Takes the place of the form and of the project's dynamics beside it. Each showing draws it anew. */
  body?: (state: StepState<Stored, Form>) => VNodeChild
  actions: StepAction<Stored, Form>[]
}
