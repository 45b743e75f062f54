import dayjs from 'dayjs'
import type { LicenceText } from '@/contract/platform/uploads'
import { withTerm } from '../records/term'

/** A licence for more years than this is valid for good: it says so by a day in the far future. */
const YEARS = 300

/** The text that was read from a picture of the licence, as values for the form. */
export function licenceOf(read: Partial<LicenceText>) {
  const { busiTermStart = '', busiTermEnd = '' } = read
  const [start, end] = [dayjs(busiTermStart), dayjs(busiTermEnd)]
  const isTerm = start.isValid() && end.isValid()
  const businessEndType = isTerm && end.diff(start, 'year') > YEARS ? 1 : 0
  return withTerm({
    enterpriseCreditCode: read.creditCode, enterpriseRegisterCapital: read.registCapitalAmt, companyAddress: read.companyAddr,
    registrationDate: read.registDate, foundDate: read.establishDate, enterpriseBusinessScope: read.busiScope, businessEndType,
    // Left empty where the picture gave no real date, or only the far day of a licence without an end: the form would take either for an answer.
    businessStartDate: isTerm ? busiTermStart : '', businessEndDate: isTerm && !businessEndType ? busiTermEnd : '',
  }, 'businessStartDate', 'businessEndDate')
}
