/*
 * Kinds of what the information hub shows. Notices and headlines share one number range: collections, footprints
 * and subscriptions send either as `bidFlowStepStatus`.
 */

/** 招标公告 */
export const PROJECT_BIDDING = 1
/** 中标公示 */
export const PROJECT_WINNING_BID = 5

/** 建筑新闻 */
export const HEADLINES_NEWS = 6
/** 建筑热点 */
export const HEADLINES_HOTSPOT = 7
/** 政策法规 */
export const HEADLINES_STATUTE = 8
/** 政策解读 */
export const HEADLINES_POLICY = 9

/** 建筑课程 */
export const RESOURCE_LESSON_TYPE = 1000
/** 建筑文库 */
export const RESOURCE_LIBRARY_TYPE = 2000
/** 职业考证 */
export const RESOURCE_CERT_TYPE = 3000
/** 行业报告 */
export const RESOURCE_REPORT_TYPE = 4000
/** 行业专题 */
export const RESOURCE_INDUSTRY_TYPE = 5000
/** 知识课堂 */
export const RESOURCE_KNOWLEDGE_TYPE = 6000
