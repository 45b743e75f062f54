import type { LicenceText } from '@/contract/platform/uploads'
import { sha256Of } from '../engine/files/files'
import { readSample } from './files'

const sampleLicence: LicenceText = {
  creditCode: '91350100MA2XK7Q424',
  registCapitalAmt: '12000',
  companyAddr: '福州市鼓楼区溪源路88号',
  registDate: '2021-06-10',
  establishDate: '2011-03-18',
  busiScope: '房屋建筑工程、市政公用工程施工总承包；建筑装修装饰工程专业承包；工程项目管理；建筑材料销售。',
  busiTermStart: '2011-03-18',
  busiTermEnd: '2041-03-17',
}

/** There is no text recognition here, so only the sample licence can be read. */
export function readLicence(sha256: string): LicenceText | undefined {
  return sha256 === sha256Of(readSample('licence')) ? sampleLicence : undefined
}
