/*
 * Builds the outcome of a completed or returned step. `completed` and `returned` take the fixed
 * parts first and give a function that reads the neighbouring step's name from the project's state
 * later.
 */
import type { ProjectDetail } from '@/contract/projects/project'
import { STANDARD_MAKING_PROCESS } from '@/ui/core/constants/bid-flow'

type OfProject = { detail: ProjectDetail }

/**
 * Code 0 is looked up like any other; null becomes NaN, which finds no entry.
 */
const nameOf = (code: number | null) => STANDARD_MAKING_PROCESS[code ?? NaN]?.name ?? ''

export const nextStep = ({ detail }: OfProject) => nameOf(detail.nextStepStatus)
export const formerStep = ({ detail }: OfProject) => nameOf(detail.preStepStatus)

export const completed = (currentName: string, whereTo = nextStep) =>
  (state: OfProject) => ({ type: '已完成' as const, currentName, NextStep: whereTo(state) })

export const returned = (currentName: string, backState = false) =>
  (state: OfProject) => ({ type: '已退回' as const, currentName, backState, NextStep: formerStep(state) })
