import type { UploadServices } from '@/contract/bid-data/uploads'
import type { Id } from '@/contract/envelope'
import { certificateKinds, type CertificateKind } from './kinds'

/** Where an upload control sends its files. `params` are sent along. */
export interface UploadTarget {
  url: string
  params?: { code: string, bsiId?: Id }
}

interface Picture {
  own: keyof UploadServices
  code: string
}

/** Receives all pictures of data folders, except those for `personPaperTarget`. */
const FOLDER_PICTURES = '/lh-comp/uws/ent/upload/img/single'

/** `own` is the path for the company's own records, `code` tells the service what the picture belongs to. */
const pictures = {
  information: { own: '/lh-bidctr/uws/bs_inf/enterprise_inf_mgr/attachment/upload', code: 'PE_ENT_INFO' },
  identityCard: { own: '/lh-bidctr/uws/ent/user/mgr/card/upload', code: 'PE_ENT_PU_CARD' },
  personCertificate: { own: '/lh-bidctr/uws/bs_inf/enterprise_inf_mgr/attachment/upload', code: 'PE_ENT_PU_CERTIFICATE' },
  achievement: { own: '/lh-bidctr/uws/bs_inf/ent_performance_inf_mgr/upload', code: 'PE_ENT_PERFORMANCE' },
  finance: { own: '/lh-bidctr/uws/ent/ent_finance_inf_mgr/upload', code: 'PE_ENT_FINANCE' },
} as const satisfies Record<string, Picture>

/** `entId` names a data folder of the personal edition; without it the company's own records are meant. */
export function pictureTarget(entId: Id | undefined, of: keyof typeof pictures): UploadTarget {
  return target(entId, pictures[of])
}

export function certificateTarget(entId: Id | undefined, kind: CertificateKind): UploadTarget {
  const { segment, code } = certificateKinds[kind]
  return target(entId, { own: `/lh-bidctr/uws/ent/ent_certificate_${segment}_mgr/upload`, code })
}

/** Where proofs of social security and labour contracts are sent. They need no `params`. */
export function personPaperTarget(entId: Id | undefined, of: 'social' | 'contract'): UploadTarget {
  return { url: entId ? `/lh-bidctr/uws/pe/pe_project_user_mgr/${of}/upload` : `/lh-bidctr/uws/ent/user/mgr/${of}/upload` }
}

function target(entId: Id | undefined, { own, code }: Picture): UploadTarget {
  return { url: entId ? FOLDER_PICTURES : own, params: { code, ...entId && { bsiId: entId } } }
}
