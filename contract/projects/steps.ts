/*
 * Types the calls that carry a project through its bid steps: analysis, cost, decision, document
 * audit, submission and opening. Forms go out with the project's `instId`, and the matching detail
 * call reads the stored data back. Files are sent as `FileRef` but returned as `StoredFile`, often
 * under another field name. The types don't enforce the order of the steps.
 */
import type { DateTime, Id, Nothing } from '../envelope'
import type { FileRef, StoredFile } from '../files'
import type { StepCode, WinStatus } from './project'

/**
 * Serves two calls: `analysis/save` for a member putting a collected project forward and
 * `analysis/add` for the executor of the step. A change here affects both.
 */
export interface AnalysisForm {
  instId: Id
  analysisDesc: string
  analysisFileList: FileRef[]
}

export interface Analysis {
  analysisDesc: string
  analysisFileList: StoredFile[]
  /** 0 none, 1 waits for the managers, 2 agreed, 3 closed. */
  analysisStatus: 0 | 1 | 2 | 3
}

/** Fees in yuan; `totalFee` with two decimals. */
export interface CostFees<Fee = number | string | null> {
  /**
   * By default a fee may be a number, a string or null, so convert before adding: "100" + 20 gives
   * "10020", not 120.
   */
  bidEntryFee: Fee
  bidFormFee: Fee
  bidBondFee: Fee
  otherFee: Fee
  /**
   * Stays a string whatever `Fee` is, and nothing here ties it to the four fees; whoever changes
   * one must update the total too.
   */
  totalFee: string
  costDesc: string
}

/**
 * `Partial` makes the fees, the total and the description optional, but `instId` and
 * `attachFileList` stay required, so a form without files sends an empty list.
 */
export interface CostForm extends Partial<CostFees> {
  instId: Id
  attachFileList: FileRef[]
}

/** 1 agreed, 2 sent back. */
export interface Verdict {
  auditType: 1 | 2
  auditDesc: string
}

/**
 * Both blocks of data are optional, so check each before reading it. The cost files are called
 * `attachFileJsonary` here but `attachFiles` in the cost detail.
 */
export interface DecisionBasis {
  /** Those steps before the decision that are finished. */
  openStep: StepCode[]
  bidFlowAnalysisDataDto?: { analysisDesc: string, analysisFileArray: StoredFile[] }
  bidFlowInstCostCalcDataDto?: CostFees & { attachFileJsonary: StoredFile[] }
}

export interface Submission {
  submitTime: DateTime
  resultDesc: string
}

export interface Competitor {
  entName?: string
  competitorCost?: number | string
  creditScore?: number | string
  /**
   * Admits further fields, typed as unknown, which must be narrowed before use. It also means that
   * a misspelt field name passes the compiler.
   */
  [field: string]: unknown
}

interface OpeningFacts {
  kvalue: string
  resultDesc: string
  competitorList: Competitor[]
}

export interface OpeningForm extends Partial<OpeningFacts> {
  instId: Id
  /**
   * Sent under this name but read back as `stepBidWinStatus`, so a loaded `OpeningResult` must be
   * mapped before it is saved again.
   */
  stepBidWinEnum?: WinStatus | string | null
}

export interface OpeningResult extends OpeningFacts {
  /**
   * Compare with null explicitly: 0 is a status of its own, and a truthiness test would treat it
   * as missing.
   */
  stepBidWinStatus: WinStatus | null
  attachFileJsonArray: StoredFile[]
}

interface OfProject {
  instId: Id
}

/**
 * Every detail reply in this map may be null, so callers need a path for a step without data.
 */
export interface StepServices {
  '/lh-bidctr/uws/proj_bid_flow/inst_start/analysis/detail': { request: OfProject, reply: Analysis | null }
  /** A member puts a collected project forward. */
  '/lh-bidctr/uws/proj_bid_flow/inst_start/analysis/save': { request: AnalysisForm, reply: Nothing }
  /** The executor submits the analysis step. */
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/analysis/add': { request: AnalysisForm, reply: Nothing }
  '/lh-bidctr/uws/proj_bid_flow/inst_start/analysis/audit': { request: OfProject & { auditDes?: string }, reply: Nothing }
  '/lh-bidctr/uws/proj_bid_flow/inst_start/analysis/stop': { request: OfProject & { auditDes?: string }, reply: Nothing }

  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/cost/calc/detail': {
    request: OfProject
    /**
     * `&` binds tighter than `|`, so null replaces the whole reply, not just the file list.
     */
    reply: CostFees & { attachFiles: StoredFile[] } | null
  }
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/cost/calc/save': { request: CostForm, reply: Nothing }
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/cost/audit/calc_audit_recall': { request: OfProject & { recallDesc?: string }, reply: Nothing }
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/cost/audit/do_audit': { request: OfProject & Verdict, reply: Nothing }

  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/decision/detail': { request: OfProject, reply: DecisionBasis | null }
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/decision/decision_audit': { request: OfProject & { stepDecisionAuditDesc?: string }, reply: Nothing }
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/decision/back': { request: OfProject & { stepDecisionAuditDesc?: string }, reply: Nothing }

  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_audit/detail': { request: OfProject, reply: Verdict | null }
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_audit/do_doc_audit': { request: OfProject & Verdict, reply: Nothing }
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_audit/doc_recall': { request: OfProject & { recallDesc?: string }, reply: Nothing }

  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_submit/signature': { request: OfProject, reply: Nothing }
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_submit/submit_bid_doc': { request: OfProject & Submission, reply: Nothing }
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_submit/submit_bid_doc/detail': {
    request: OfProject
    reply: Submission & { attachFileJsonArray: StoredFile[] } | null
  }
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_submit/with_draw': { request: OfProject, reply: Nothing }

  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/open_bid/open_bid_detail': { request: OfProject, reply: OpeningResult | null }
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/open_bid/open_bid_save': { request: OpeningForm, reply: Nothing }
}
