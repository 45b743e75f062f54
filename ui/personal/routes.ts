import { screen, unbuilt, type Routes } from '@/ui/core/router/entries'

export const routes: Routes = {
  '/person-workbench': [
    screen('home', 'PersonWorkbenchHome', '工作台首页', unbuilt, { fresh: true }),
    screen('allBidProjects', 'PersonAllBiddingProjects', '全部投标项目', unbuilt),
    screen('collected', 'PersonCollected', '已收集的招标项目', unbuilt),
    screen('editBidDoc', 'PersonEditBidDoc', '编辑标书阶段', unbuilt),
    screen('decryptProject', 'PersonDecryptProject', '即将开标项目', unbuilt),
    screen('myTask', 'PersonMyTask', '我的任务', unbuilt),
    screen('recycleBin', 'PersonRecycleBin', '回收站', unbuilt),
    screen('archived', 'PersonArchived', '已归档项目', unbuilt),
    screen('person/ent-info-list', 'PersonEnterpriseInfoList', '投标企业资料列表', () => import('./PersonEnterpriseInfoList.vue')),
    screen('createBidProject', 'PersonCreatePersonBidProject', '创建投标项目', unbuilt),
    screen('projectDetail', 'PersonProjectDetail', '项目详情', unbuilt, { isNoSidebar: true, record: 'instId' }),
  ],
}
