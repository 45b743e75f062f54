/*
 * Registers the personal workbench's screens below one group address. The route table of the app
 * merges them with the screens that other areas add to the same group. Each component is behind a
 * dynamic import, so a list or page loads when its screen is first needed.
 */
import { screen, type Routes } from '@/ui/core/router/entries'

/**
 * Some of these addresses are also written out in full elsewhere: `WIZARD` in `useCreate` ends in
 * `createBidProject`, and `viewProject` leads to `projectDetail`. A path that changes here has to
 * change there as well.
 */
export const routes: Routes = {
  '/person-workbench': [
    screen('home', 'PersonWorkbenchHome', '工作台首页', () => import('./home/PersonWorkbenchHome.vue'), { fresh: true }),
    screen('allBidProjects', 'PersonAllBiddingProjects', '全部投标项目', () => import('./lists/all-projects')),
    screen('collected', 'PersonCollected', '已收集的招标项目', () => import('./lists/collected')),
    screen('editBidDoc', 'PersonEditBidDoc', '编辑标书阶段', () => import('./lists/documents')),
    screen('decryptProject', 'PersonDecryptProject', '即将开标项目', () => import('./lists/opening-soon')),
    screen('myTask', 'PersonMyTask', '我的任务', () => import('./lists/my-tasks')),
    screen('recycleBin', 'PersonRecycleBin', '回收站', () => import('./lists/recycle-bin')),
    screen('archived', 'PersonArchived', '已归档项目', () => import('./lists/archived')),
    screen('person/ent-info-list', 'PersonEnterpriseInfoList', '投标企业资料列表', () => import('./folders/PersonEnterpriseInfoList.vue'), { record: 'entId', keepsRecord: true }),
    screen('createBidProject', 'PersonCreatePersonBidProject', '创建投标项目', () => import('./wizard/PersonCreatePersonBidProject.vue')),
    screen('projectDetail', 'PersonProjectDetail', '项目详情', () => import('./project/PersonProjectDetail.vue'), { isNoSidebar: true, record: 'instId' }),
  ],
}
