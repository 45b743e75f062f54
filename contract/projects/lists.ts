/*
 * Types the project lists of both editions by path. Filters build on a common base of paging, tab
 * and project fields, and each list combines one with a row type through `List`. Every reply is a
 * tabbed page, of `ProjectRow` in the enterprise edition and of `PersonalProjectRow` below `pe/`.
 */
import type { Id, Paging, TabbedPage } from '../envelope'
import type { PersonalProjectRow, ProjectRow } from './project'

/**
 * A field added here becomes searchable in the type of every list below, since all filters extend
 * this one.
 */
interface ProjectList extends Paging {
  /** The open tab. */
  listType?: number | string
  projName?: string
  projCode?: string
  ownerName?: string
  cityCode?: string
}

/** Search fields of the lists of projects that aren't in the flow yet. */
export interface CollectedFilter extends ProjectList {
  bidApplyTimeGte?: string
  bidApplyTimeLte?: string
  createByRealName?: string
}

/** Search fields of the lists of projects in the flow. */
export interface StageFilter extends ProjectList {
  bidOpenTimeGte?: string
  bidOpenTimeLte?: string
  /** An executor of the current step. */
  opUserId?: Id
  headUserId?: Id
  userGroupId?: Id
  /** Only the list of all projects can be searched by it. */
  currentNodeCode?: number | string
}

export interface AllProjectsFilter extends StageFilter {
  projCreateTimeGte?: string
  projCreateTimeLte?: string
}

/**
 * Both parents inherit from `ProjectList`, so the shared fields merge without conflict. A field
 * declared in both with different types would stop this from compiling.
 */
export interface PutAwayFilter extends CollectedFilter, StageFilter {
  deleteTimeGte?: string
  deleteTimeLte?: string
  stepOpenBidFinishTimeGte?: string
  stepOpenBidFinishTimeLte?: string
  /**
   * Separate from the inherited `opUserId`. The compiler accepts either name here, so a value set
   * under one is not found under the other.
   */
  optUserId?: Id
}

/**
 * Extends the base directly and so has no range of opening times. Its executor field is
 * `optUserId`, where `StageFilter` has `opUserId`; the two filters can't be swapped.
 */
export interface OpeningFilter extends ProjectList {
  optUserId?: Id
  headUserId?: Id
  userGroupId?: Id
}

export interface TaskFilter extends ProjectList {
  /** The first and the last time of a period. */
  bidOpenTime?: string[]
}

/** Personal lists are searched by the name of the data folder as well. */
interface FolderFilter {
  enterpriseAlias?: string | null
}

/**
 * Inherits the period as the array `bidOpenTime` and adds the same bounds as two separate fields.
 * The type allows both forms at once and does not keep them in step.
 */
export interface PersonalTaskFilter extends TaskFilter, FolderFilter {
  stepDocBuildStatus?: number | string | null
  bidOpenTimeGte?: string
  bidOpenTimeLte?: string
}

/**
 * Turns a filter and a row into one service entry: `List<TaskFilter, ProjectRow>` becomes a
 * request of `TaskFilter` and a reply of `TabbedPage<ProjectRow>`.
 */
interface List<Filter, Row> {
  request: Filter
  reply: TabbedPage<Row>
}

/**
 * The personal lists are written out instead of derived with `BothEditions`, which would copy the
 * enterprise types unchanged, while these differ in rows and mostly in filters.
 */
export interface ProjectListServices {
  '/lh-bidctr/uws/proj_bid_flow/inst_start/bid/list': List<CollectedFilter, ProjectRow>
  '/lh-bidctr/uws/proj_bid_flow/inst_start/analysis/audit/list': List<CollectedFilter, ProjectRow>
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/analysis/list': List<CollectedFilter, ProjectRow>
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/cost/calc/do_query': List<StageFilter, ProjectRow>
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/decision/list': List<StageFilter, ProjectRow>
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/list': List<StageFilter, ProjectRow>
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_audit/list': List<StageFilter, ProjectRow>
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_submit/list': List<StageFilter, ProjectRow>
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/open_bid/list': List<StageFilter, ProjectRow>
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/task/list': List<TaskFilter, ProjectRow>
  '/lh-bidctr/uws/proj/bidflow/project_inf/all': List<AllProjectsFilter, ProjectRow>
  '/lh-bidctr/uws/proj_bid_flow/statistic/decrypt_project': List<OpeningFilter, ProjectRow>
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/recycle/list': List<PutAwayFilter, ProjectRow>
  '/lh-bidctr/uws/proj/bidflow/project_inf/do_proj_query': List<CollectedFilter, ProjectRow>

  '/lh-bidctr/uws/pe/proj_bid_flow/inst_start/bid/list': List<CollectedFilter, PersonalProjectRow>
  '/lh-bidctr/uws/pe/proj_bid_flow/inst_mgr/doc_build/list': List<StageFilter & FolderFilter, PersonalProjectRow>
  '/lh-bidctr/uws/pe/inst/task/list': List<PersonalTaskFilter, PersonalProjectRow>
  '/lh-bidctr/uws/pe/inst/proj/all': List<AllProjectsFilter & FolderFilter, PersonalProjectRow>
  '/lh-bidctr/uws/pe/decrypt_project': List<OpeningFilter & FolderFilter, PersonalProjectRow>
  '/lh-bidctr/uws/pe/inst/recycled/list': List<PutAwayFilter & FolderFilter, PersonalProjectRow>
  '/lh-bidctr/uws/pe/inst/archived/list': List<PutAwayFilter & FolderFilter, PersonalProjectRow>
}
