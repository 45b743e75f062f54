import dayjs from 'dayjs'
import type { LicenceText } from '@/contract/platform/uploads'
import { withTerm } from '../records/term'

/** From here on a term has no end: the licence says "long-term" by a far day. */
const YEARS = 300

/** What was read from a picture of the licence, as its form takes it. */
export function licenceOf(read: Partial<LicenceText>) {
  const { busiTermStart = '', busiTermEnd = '' } = read
  const [start, end] = [dayjs(busiTermStart), dayjs(busiTermEnd)]
  const isTerm = start.isValid() && end.isValid()
  const businessEndType = isTerm && end.diff(start, 'year') > YEARS ? 1 : 0
  return withTerm({
    enterpriseCreditCode: read.creditCode, enterpriseRegisterCapital: read.registCapitalAmt, companyAddress: read.companyAddr,
    registrationDate: read.registDate, foundDate: read.establishDate, enterpriseBusinessScope: read.busiScope, businessEndType,
    // A day that is none would pass as filled, and so would the far one, once the user says that there is an end.
    businessStartDate: isTerm ? busiTermStart : '', businessEndDate: isTerm && !businessEndType ? busiTermEnd : '',
  }, 'businessStartDate', 'businessEndDate')
}
