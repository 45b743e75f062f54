/** 系统消息 */
export const MESSAGE_SYSTEM = 'sys'
/** 服务通知 */
export const MESSAGE_SERVICE = 'serv'
/** 活动通知 */
export const MESSAGE_ACTIVITY = 'act'
/** 团队通知 */
export const MESSAGE_TEAM = 'team'
