/** 功能问题 */
export const PROBLEM_FUNCTION = 1
/** 优化建议 */
export const PROBLEM_OPTIMIZATION = 2
/** 项目问题 */
export const PROBLEM_PROJECT = 3
/** 其他 */
export const PROBLEM_OTHER = 4
