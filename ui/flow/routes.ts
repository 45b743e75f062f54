/*
 * Lists the pages below '/workbench', each with its path, name, title, component and settings. The
 * components are given as functions that import them, so a page's code isn't fetched before its
 * function is called. Pages that show one project share the settings in `ofProject`, and one of
 * them adds `fresh` to these. Other code navigates by the full path, such as
 * '/workbench/page/analysis-review-page', so a path can't be changed here alone.
 */
import { screen, type Routes } from '@/ui/core/router/entries'

/** Settings of the pages that each show one project. */
const ofProject = { isNoSidebar: true, record: 'instId' } as const

/**
 * Three entries use this one loader: the recycled project's details, the view of the decisions and
 * the cost estimation page. They differ in path, name and title, so a change to the component
 * shows in all three.
 */
const project = () => import('./project/EnterpriseProject.vue')

/**
 * Most entries are recorded by 'instId', but the page for assigned projects by 'projSecId', and
 * the pages for groups and flow templates have no record.
 */
export const routes: Routes = {
  '/workbench': [
    screen('index/create-bidding-project', 'CreateBiddingProject', '创建投标项目', () => import('./creation/CreateBiddingProject.vue'), { record: 'instId' }),
    screen('index/create-bidding-project/AssignPersonnel', 'AssignPersonnel', '指派人员', () => import('./creation/AssignPersonnel.vue'), { record: 'instId' }),
    screen('index/create-success', 'CreateSuccess', '创建成功', () => import('./creation/CreateSuccess.vue'), { record: 'instId' }),
    screen('create-task/assigned-project/index', 'AssignBiddingProjects', '创建投标项目', () => import('./creation/AssignBiddingProjects.vue'), { record: 'projSecId' }),
    screen('bidGroup', 'WorkbenchBidGroup', '投标小组', () => import('./groups/page/TeamOrg.vue'), { icon: 'bidding-team-tab', fresh: true }),
    screen('recycle-project-details', 'WorkbenchRecycleProjectDetails', '项目详情', project, { ...ofProject, fresh: true }),
    screen('page/tender-auditing-page', 'PageTenderAuditingPage', '投标审核', () => import('./steps/TenderAuditingPage'), ofProject),
    screen('page/analyze-bidding-projects-page', 'AnalyzeBiddingProjectsPage', '分析招标项目', () => import('./steps/AnalyzeBiddingProjectsPage'), ofProject),
    screen('page/analysis-review-page', 'AnalysisReviewPage', '分析招标项目审核', () => import('./steps/AnalysisReviewPage'), ofProject),
    screen('page/enter-calculation-page', 'EnterCalculationPage', '进入成本测算', () => import('./steps/EnterCalculationPage'), ofProject),
    screen('page/enter-calculation-audi-page', 'EnterCalculationAudiPage', '进入成本审核', () => import('./steps/EnterCalculationAudiPage'), ofProject),
    screen('page/bid-decisions-page', 'BidDecisionsPage', '进入决策', () => import('./steps/BidDecisionsPage'), ofProject),
    screen('page/view-decisions-page', 'ViewDecisionsPage', '查看决策', project, ofProject),
    screen('page/cost-estimation-page', 'CostEstimationPage', '项目列表', project, ofProject),
    screen('page/enter-bid-review-page', 'WorkbenchEnterBidReviewPage', '进入审核', () => import('./steps/EnterBidReviewPage'), ofProject),
    screen('page/record-submit-res-page', 'WorkbenchRecordSubmitResPage', '记录递交结果', () => import('./steps/RecordSubmitResPage'), ofProject),
    screen('page/record-open-bid-page', 'WorkbenchRecordOpenBidPage', '记录开标结果', () => import('./steps/RecordOpenBidPage'), ofProject),
    screen('flow-manage', 'WorkbenchFlowManage', '流程管理页', () => import('./templates/FlowManage.vue'), { icon: 'process-configuration', isNoSidebar: true, fresh: true }),
  ],
}
