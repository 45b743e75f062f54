import type { Component } from 'vue'
import type { ResourceRoot } from '@/contract/platform/resources'
import {
  RESOURCE_CERT_TYPE, RESOURCE_INDUSTRY_TYPE, RESOURCE_KNOWLEDGE_TYPE, RESOURCE_LESSON_TYPE, RESOURCE_LIBRARY_TYPE, RESOURCE_REPORT_TYPE,
} from '@/ui/core/constants/content'
import type { IconName } from '@/ui/core/icons/drawings'
import ResourceCurriculumCard from './cards/ResourceCurriculumCard.vue'
import ResourceKnowledgeCard from './cards/ResourceKnowledgeCard.vue'
import ResourceLibraryCard from './cards/ResourceLibraryCard.vue'
import ResourceReportCard from './cards/ResourceReportCard.vue'

export interface ResourceKind {
  /** The kind's code, which is also the value of its tab. */
  value: ResourceRoot
  label: string
  titleIcon: IconName
  /** The page that lists all resources of the kind. */
  path: string
  /** How that page shows the kind's categories, if it has any. */
  categories?: 'tabs' | 'tree'
  card: Component
  cardProps?: object
}

/** The kinds of resources, in the order of their tabs. */
export const resourceKinds: ResourceKind[] = [
  { value: RESOURCE_LIBRARY_TYPE, label: '建筑文库', titleIcon: 'title-architectural-library', path: '/resource/architectural-library/index', categories: 'tree', card: ResourceLibraryCard },
  { value: RESOURCE_INDUSTRY_TYPE, label: '行业专题', titleIcon: 'title-industry-topics', path: '/resource/industry-topics/index', card: ResourceLibraryCard, cardProps: { showTag: false } },
  { value: RESOURCE_KNOWLEDGE_TYPE, label: '知识课堂', titleIcon: 'title-knowledge-classroom', path: '/resource/knowledge-classroom/index', categories: 'tabs', card: ResourceKnowledgeCard },
  { value: RESOURCE_LESSON_TYPE, label: '建筑课程', titleIcon: 'title-architecture-courses', path: '/resource/architecture-courses/index', categories: 'tabs', card: ResourceCurriculumCard },
  { value: RESOURCE_CERT_TYPE, label: '职业考证', titleIcon: 'title-career-certification', path: '/resource/career-certification/index', categories: 'tabs', card: ResourceLibraryCard, cardProps: { showTag: false } },
  { value: RESOURCE_REPORT_TYPE, label: '行业报告', titleIcon: 'title-industry-report', path: '/resource/industry-report/index', card: ResourceReportCard },
]

/** The kind with this code. Resources of an unknown kind are shown like reports. */
export const kindOf = (type: number): ResourceKind => resourceKinds.find(({ value }) => value === type) ?? resourceKinds.at(-1)!
