/*
 * Maps the paths of the workbench to its screens. Each entry hands over a function that imports
 * the screen, so its code isn't loaded along with this table. The home page is a Vue component,
 * while the other entries import modules from `lists`.
 */
import { screen, type Routes } from '@/ui/core/router/entries'

/**
 * The pages under `/workbench/page/` that the buttons of the lists open have no entry in this
 * table. A renamed path must also be changed wherever it is written out as a string.
 */
export const routes: Routes = {
  '/workbench': [
    screen('home', 'WorkbenchHome', '工作台首页', () => import('./home/WorkbenchHome.vue')),
    screen('bidding-project/collected', 'Collected', '已收集的招标项目', () => import('./lists/collected')),
    screen('bidding-project/analysis', 'Analysis', '项目分析', () => import('./lists/analysis')),
    screen('bidding-project/cost-estimation', 'CostEstimation', '成本测算', () => import('./lists/stages/cost-estimation')),
    screen('bidding-project/bid-decisions', 'BidDecisions', '投标决策', () => import('./lists/stages/decisions')),
    screen('bidding-project/edit-bid-documents', 'EditBidDocuments', '编辑标书', () => import('./lists/stages/documents')),
    screen('bidding-project/bid-review', 'BidReview', '标书审核', () => import('./lists/stages/review')),
    screen('bidding-project/submit-bids', 'SubmitBids', '递交标书', () => import('./lists/stages/submission')),
    screen('bidding-project/bid-open', 'BidOpen', '开标', () => import('./lists/stages/opening')),
    screen('my-task', 'WorkbenchMyTask', '我的任务', () => import('./lists/my-tasks')),
    screen('recycle-bin', 'WorkbenchRecycleBin', '回收站', () => import('./lists/recycle-bin')),
    screen('draft-box', 'WorkbenchDraftBox', '草稿箱', () => import('./lists/drafts')),
    screen('allBiddingProjects', 'WorkbenchAllBiddingProjects', '全部投标项目', () => import('./lists/all-projects')),
    screen('archivedProjects', 'WorkbenchArchivedProjects', '已归档项目', () => import('./lists/archived')),
    screen('decryptProject', 'WorkbenchDecryptProject', '解密项目', () => import('./lists/opening-soon')),
  ],
}
