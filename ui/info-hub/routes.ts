/*
 * Maps the addresses of the headlines, the user's collections and the resource library to their
 * screens, each of which is imported only when its loader is called. The six resource lists share
 * one loader, and their addresses are repeated as `path` in `resourceKinds`, so both places have
 * to change together. Other modules push these addresses as plain strings, which the compiler
 * doesn't compare with the ones here.
 */
import { screen, type Routes } from '@/ui/core/router/entries'

/** One screen for all kinds of resources: it finds its kind by its address. */
const resourceList = () => import('./library/lists/ResourceList.vue')

/**
 * Paths are joined to the key of their group, so `detail` under `/headlines` is the
 * `/headlines/detail` that `openHeadline` pushes, while those under `/` are written with their own
 * slash. `record` has to be the query key that the opener fills in: `id` for a headline, `prodId`
 * for a product. A course has two addresses, between which `openProduct` chooses: a `prodType` of
 * 2 leads to `video`, any other to `article`.
 */
export const routes: Routes = {
  '/headlines': [
    screen('index', 'HeadlinesIndex', '建筑头条', () => import('./headlines/HeadlinesIndex.vue')),
    screen('detail', 'HeadlinesDetail', '建筑头条', () => import('./records/HeadlinesDetail.vue'), { record: 'id' }),
    screen('search', 'HeadlinesSearch', '建筑头条', () => import('./headlines/HeadlinesSearch.vue')),
  ],
  '/': [
    screen('/footprint', 'Footprint', '我的足迹', () => import('./collections/Footprint.vue'), { icon: 'my-tracks' }),
    screen('/collection', 'Collection', '我的收藏', () => import('./collections/Collection.vue'), { icon: 'my-favorites' }),
  ],
  '/resource': [
    screen('home/index', 'InformationDatabase', '资源库', () => import('./library/home/InformationDatabase.vue')),
    screen('search/index', 'InfoHubSearch', '搜索结果', () => import('./library/lists/InfoHubSearch.vue')),
    screen('export/index', 'InfoHubExport', '项目导出', () => import('./export/InfoHubExport.vue'), { icon: 'project-export-tab' }),
    screen('export/history', 'InfoHubHistory', '下载历史', () => import('./export/InfoHubHistory.vue'), { icon: 'project-export-tab' }),
    screen('export/detail', 'InfoHubExporDetail', '项目导出', () => import('./records/InfoHubExporDetail.vue'), { icon: 'project-export-tab', record: 'id' }),
    screen('architecture-courses/index', 'InfoHubARCHITECTURE_COURSES', '建筑课程', resourceList),
    screen('architecture-courses/video', 'COURSE_DETAILS_VIDEO', '课程详情', () => import('./records/CourseVideo.vue'), { record: 'prodId' }),
    screen('architecture-courses/article', 'COURSE_DETAILS_ARTICLE', '课程详情', () => import('./records/CourseArticle.vue'), { record: 'prodId' }),
    screen('industry-report/index', 'INDUSTRY_REPORT', '行业报告', resourceList),
    screen('knowledge-classroom/index', 'KNOWLEDGE_CLASSROOM', '知识课堂', resourceList),
    screen('industry-topics/index', 'INDUSTRY_TOPICS', '行业专题', resourceList),
    screen('career-certification/index', 'CAREER_CERTIFICATION', '职业考证', resourceList),
    screen('architectural-library/index', 'ARCHITECTURAL_LIBRARY', '建筑文库', resourceList),
    screen('purchase-records/index', 'PURCHASE_RECORDS', '购买记录', () => import('./library/purchases/PurchaseRecords.vue'), { icon: 'purchase-records-tab' }),
    screen('resource-details/index', 'RESOURCE_DETAILS', '资源详情', () => import('./records/ResourceDetails.vue'), { record: 'prodId' }),
    screen('service-notice/index', 'SERVICE_NOTICE', '资源详情', () => import('./export/ServiceNotice.vue')),
  ],
}
