/** 注册类人员 */
export const PERSONNEL_TYPE_REGISTER = 'regist'
/** 岗位类人员 */
export const PERSONNEL_TYPE_POST = 'job'
/** 三类人员 */
export const PERSONNEL_TYPE_THREE_INITIALS = 'third'

/** 离职 */
export const PERSON_LEFT = 2

/** 施工 */
export const ACHIEVEMENT_CONSTRUCTION = 102
/** 监理 */
export const ACHIEVEMENT_SUPERVISION = 103
/** 勘察 */
export const ACHIEVEMENT_SURVEY = 104
/** 设计 */
export const ACHIEVEMENT_DESIGN = 105

/** 施工中 */
export const PROJECT_STATUS_ON = 1
/** 未验收 */
export const PROJECT_STATUS_NOT_ACCEPTED = 2
/** 已验收 */
export const PROJECT_STATUS_ACCEPTED = 3

/** 资质证书 */
export const CERTIFICATE_QUALIFICATION = 0
/** 荣誉证书 */
export const CERTIFICATE_HONOR = 1
/** 诚信证书 */
export const CERTIFICATE_INTEGRITY = 2
/** 其他证书 */
export const CERTIFICATE_OTHER = 3

/**
 * Values of `ctfStatus` and keys of `CTF_STATUS` below. A new status needs an entry there too,
 * since a number without one yields undefined. The numbers overlap with other groups: 1 is also
 * `CERTIFICATE_HONOR` and `PROJECT_STATUS_ON`, so a bare number means nothing without its field.
 */
export const CERTIFICATE_STATUS_NORMAL = 1
/**
 * Tables show this one as 停用, in red.
 */
export const CERTIFICATE_STATUS_CREDIT = 2
export const CERTIFICATE_STATUS_INVALID = 3
/**
 * Has its own tag, 到期, apart from 无效 for 3.
 */
export const CERTIFICATE_STATUS_EXPIRE = 4

/** How a certificate's `ctfStatus` looks in a table. */
export const CTF_STATUS: { readonly [status: number]: { name: string, color: string } | undefined } = {
  [CERTIFICATE_STATUS_NORMAL]: { name: '正常', color: '#3450FF' },
  [CERTIFICATE_STATUS_CREDIT]: { name: '停用', color: '#FF2608' },
  [CERTIFICATE_STATUS_INVALID]: { name: '无效', color: '#8C8C8C' },
  [CERTIFICATE_STATUS_EXPIRE]: { name: '到期', color: '#FF8B00' },
}
