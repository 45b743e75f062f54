/*
 * Gathers every call on bid data, from folders to uploads, into one map from path to request and
 * reply.
 */
import type { AchievementServices } from './achievements'
import type { CertificateServices } from './certificates'
import type { EnterpriseServices } from './enterprise'
import type { FinanceServices } from './finance'
import type { FolderServices } from './folders'
import type { PersonCertificateServices, PersonServices } from './personnel'
import type { UploadServices } from './uploads'

/**
 * Parents that give one path different types do not compile.
 */
export interface BidDataServices extends
  FolderServices,
  EnterpriseServices,
  PersonServices,
  PersonCertificateServices,
  CertificateServices,
  AchievementServices,
  FinanceServices,
  UploadServices {}
