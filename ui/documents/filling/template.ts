import * as company from '@/ui/core/api/bid-flow/documents'
import * as personal from '@/ui/core/api/personal/documents'
import { VERSION_PERSONAL } from '@/ui/core/constants/editions'
import type { Bid } from '../bid'

/** What the bid's documents are made from. */
export const getTemplate = ({ edition, instId }: Bid) => (edition === VERSION_PERSONAL ? personal : company).getStepDlt({ instId })
