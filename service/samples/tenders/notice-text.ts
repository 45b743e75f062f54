/*
 * Writes the body of a tender notice as HTML and takes such a body apart again. `noticeText` fills
 * the blocks of every notice type from one section, then renders those of the type asked for.
 * `paragraphsOf` turns the result into plain lines, from which the PDF of the tender documents is
 * made.
 */
import type { NoticeType } from '@/contract/tenders/notices'
import type { TenderSection } from '../../tenders/records'

/**
 * `winner` and `bidAwardAmt` show only in type 11, so other types may pass an empty winner and a
 * section without an award.
 */
export function noticeText(section: Omit<TenderSection, 'notices'>, noticeType: NoticeType, winner: string): string {
  const { projName, projCode, ownerName, agencyName } = section
  const blocks: Record<NoticeType, [title: string, text: string][]> = {
    3: [
      ['招标条件', `本招标项目${projName}（招标编号：${projCode}）已由主管部门批准建设，招标人为${ownerName}，建设资金来自财政资金及自筹，项目已具备招标条件，现对该项目进行公开招标。`],
      ['项目概况与招标范围', `招标范围为招标图纸、工程量清单及招标文件所包含的全部内容。${section.bidBudget ? `本项目招标控制价为${section.bidBudget}万元。` : '招标控制价另行公布。'}质量要求：符合国家现行验收标准，一次性验收合格。`],
      ['投标人资格要求', `${section.requirements.length ? `投标人须具备${section.requirements.flatMap(({ levels }) => levels.map(({ name }) => name)).join('、')}及以上资质，` : ''}具有有效的安全生产许可证，并在人员、设备、资金等方面具有相应的履约能力。本次招标不接受联合体投标。`],
      ['招标文件的获取', `凡有意参加投标者，请于${section.bidApplyTimeEnd}前登录交易平台下载招标文件。`],
      ['投标文件的递交', `投标文件递交的截止时间及开标时间为${section.bidOpenTime}，逾期送达的投标文件，招标人不予受理。`],
      ['联系方式', `招标人：${ownerName}；招标代理机构：${agencyName}；联系人：${section.ownerLinkName || '详见招标文件'}。`],
    ],
    5: [
      ['变更内容', `${projName}（招标编号：${projCode}）招标文件第三章评标办法中企业业绩的计算年限由三年调整为五年，工程量清单同步更新，其他内容不变。`],
      ['说明', `本公告为招标文件的组成部分，与原招标文件不一致之处以本公告为准。招标人：${ownerName}。`],
    ],
    9: [
      ['开标情况', `${projName}于${section.bidOpenTime}在交易中心开标室准时开标，共收到有效投标文件9份，各投标人对开标过程无异议。`],
    ],
    11: [
      ['中标结果', `${projName}（招标编号：${projCode}）评标工作已结束，经评标委员会评审并公示无异议，确定中标人为${winner}，中标价${section.bidAwardAmt}万元。`],
      ['联系方式', `招标人：${ownerName}；招标代理机构：${agencyName}。`],
    ],
  }
  // The numerals reach six, exactly the number of blocks in type 3; a seventh block would need a
  // longer string.
  return blocks[noticeType].map(([title, text], index) => `<h3>${'一二三四五六'[index]}、${title}</h3><p>${text}</p>`).join('')
}

/** The paragraphs of such a body, as plain text. */
export function paragraphsOf(html: string): string[] {
  // Headings count as paragraphs too: the two blocks of type 5 give four strings. The filter drops
  // the empty pieces between adjacent tags.
  return html.split(/<[^>]+>/).filter(Boolean)
}
