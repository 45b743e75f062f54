/*
 * Renders HTML in a Chromium page and keeps screenshots of it: papers, an organisation chart and
 * identity cards as JPEG files under pictures, then the slides of the lessons, which ffmpeg joins
 * into clips under documents. One page serves all drawings, so each must be awaited before the
 * next sets its own size and content. Paths are relative, so the script has to be started from the
 * folder that holds service. The documents folder must exist before ffmpeg writes to it.
 */
import { execFileSync } from 'node:child_process'
import { mkdirSync, rmSync, writeFileSync } from 'node:fs'
import { basename, join } from 'node:path'
import { chromium } from 'playwright-core'
import { runnerImport } from 'vite'
import { chromium as installed } from './system.js'

/*
 * Draws the papers, identity cards and film clips of the sample data: `node scripts/sample-files.js` after a
 * change here or of the persons. The clips need ffmpeg.
 */

const folder = 'service/samples/files'
/**
 * Vite loads the TypeScript module here, so that the cards are drawn from the same persons and the
 * same number rule that the sample data uses, not from a copy.
 */
const { module: { samplePersons, identityNumber } } = await runnerImport('./service/samples/bid-data/persons.ts')

const browser = await chromium.launch({ executablePath: installed() })
const page = await browser.newPage()

const company = '鹿溪建工集团有限公司'
const line = text => `<p>${text}</p>`
const table = rows => `<table>${rows.map(row => `<tr>${row.map(cell => `<td>${cell}</td>`).join('')}</tr>`).join('')}</table>`
/**
 * Each signing party gets its name and, over it, a round seal with the first two characters of
 * that name: 福州市社会保险中心 is sealed with 福州. The `i` element is the seal, which paperStyle places and
 * rounds.
 */
const signed = (...names) => `<footer>${names.map(name => `<div>${name}<i>${name.slice(0, 2)}<br>专用章</i></div>`).join('')}</footer>`

/** The title and the body of each paper, by the name of its file. */
const papers = {
  'labour-contract': ['劳动合同书', table([['甲方（用人单位）', company], ['乙方（劳动者）', '见签字页'], ['合同类型', '固定期限'], ['工作地点', '福州市及项目所在地']])
  + ['第一条　乙方同意根据甲方工作需要，从事工程项目管理及相关岗位工作。', '第二条　甲方执行标准工时制度，依法保障乙方休息休假。', '第三条　甲方按月以货币形式支付工资，不得克扣或无故拖欠。', '第四条　双方依法参加社会保险，乙方应缴部分由甲方代扣代缴。', '第五条　本合同一式两份，双方签字盖章后生效。'].map(line).join('') + signed(company)],
  'social-security': ['社会保险参保缴费证明', line(`单位名称：${company}`) + table([['险种', '缴费状态', '累计月数', '单位部分', '个人部分'], ['养老保险', '正常', '68', '912.00', '456.00'], ['医疗保险', '正常', '68', '456.00', '114.00'], ['失业保险', '正常', '68', '28.50', '28.50'], ['工伤保险', '正常', '68', '51.30', '0.00']])
  + line('本证明由参保单位网上打印，可凭验证码在官方网站核验，六个月内有效。') + signed('福州市社会保险中心')],
  'audit-report': ['审计报告', line(`${company}全体股东：`) + ['一、审计意见　我们审计了贵公司的财务报表，包括资产负债表、利润表、现金流量表以及财务报表附注。我们认为，上述报表在所有重大方面按照企业会计准则的规定编制，公允反映了贵公司的财务状况和经营成果。', '二、形成审计意见的基础　我们按照注册会计师审计准则的规定执行了审计工作，获取的审计证据是充分、适当的。', '三、管理层对财务报表的责任　管理层负责编制财务报表，并设计、执行和维护必要的内部控制。'].map(line).join('') + signed('闽衡会计师事务所')],
  'award-letter': ['中标通知书', line(`${company}：`) + line('经评标委员会评审并公示无异议，确定贵公司为本工程的中标人。请在收到本通知书之日起三十日内，与招标人签订书面合同。') + table([['招标方式', '公开招标'], ['质量标准', '合格'], ['承包方式', '施工总承包'], ['履约担保', '合同价的 10%']]) + signed('招标人', '招标代理')],
  'works-contract': ['建设工程施工合同', table([['发包人', '见合同协议书'], ['承包人', company], ['承包范围', '施工图纸及工程量清单全部内容'], ['合同价格形式', '固定单价']]) + ['一、承包人应按照法律规定及合同约定组织完成工程施工，确保质量和安全。', '二、发包人按月支付已完工程量价款的百分之八十，竣工结算后付至百分之九十七。', '三、缺陷责任期二十四个月，自实际竣工之日起计算。'].map(line).join('') + signed('发包人', '承包人')],
  'acceptance': ['工程竣工验收报告', table([['施工单位', company], ['工程质量', '合格'], ['观感质量', '好'], ['质量控制资料', '共 46 项，符合要求 46 项']]) + line('验收组现场查看了工程实体，核查了技术资料，一致认为本工程已按设计和合同约定完成，同意通过竣工验收。') + signed('建设单位', '监理单位', '施工单位')],
  'bank-permit': ['开户许可证', table([['存款人', company], ['开户银行', '海丝银行福州溪源支行'], ['账户性质', '基本存款账户'], ['核准号', 'J3910000012601']]) + line('经审核，上述存款人符合开户条件，准予开立基本存款账户。') + signed('海丝银行溪源支行')],
}

/**
 * The seal is placed absolutely within its footer `div`, which is therefore relative. Without
 * that, all seals of a paper would lie on one another in its top left corner.
 */
const paperStyle = `body { margin: 0; padding: 56px 48px; font: 15px/2 "Noto Serif CJK SC", serif; color: #222; background: #fffdf8 } h1 { text-align: center; font-size: 28px; letter-spacing: 4px }
  p { margin: 8px 0; text-indent: 2em } table { width: 100%; border-collapse: collapse; margin: 16px 0 } td { border: 1px solid #777; padding: 3px 10px }
  footer { display: flex; justify-content: space-around; margin-top: 48px } footer div { position: relative; height: 110px }
  i { position: absolute; left: 8px; top: 4px; width: 96px; padding: 20px 0; border: 3px solid #d0333a; border-radius: 50%; color: #d0333a; text-align: center; font: 15px/1.5 serif; opacity: .75 }`

/**
 * The viewport is the size of the picture, since the screenshot takes in the visible part alone:
 * whatever a longer text pushes below the height is cut off.
 */
async function draw(name, width, height, html) {
  await page.setViewportSize({ width, height })
  await page.setContent(html)
  // Playwright takes the format from the ending .jpg, and it accepts a quality for JPEG but not
  // for PNG.
  await page.screenshot({ path: join(folder, 'pictures', `${name}.jpg`), quality: 55 })
}

// 620 by 877 has the proportions of an upright A4 sheet (877 / 620 is about 1.414).
for (const [name, [title, body]] of Object.entries(papers)) await draw(name, 620, 877, `<style>${paperStyle}</style><h1>${title}</h1>${body}`)

const departments = { 经营中心: ['投标部', '造价部'], 工程中心: ['项目管理部', '安全质量部'], 职能中心: ['财务部', '资质管理部', '行政部'] }
await draw('organisation', 900, 480, `<style>body { margin: 0; padding: 32px; font: 17px sans-serif; text-align: center; background: #fff } b { display: inline-block; padding: 12px 28px; background: #3450ff; color: #fff }
  main { display: flex; justify-content: space-around; border-top: 2px solid #8a97c9; margin: 28px 90px 0; padding-top: 28px } span { display: block; margin: 14px 0; padding: 8px 14px; border: 1px solid #8a97c9 }</style>
  <h2>${company}组织架构图</h2><b>总经理办公室</b><main>${Object.entries(departments).map(([name, below]) => `<div><b>${name}</b>${below.map(each => `<span>${each}</span>`).join('')}</div>`).join('')}</main>`)

const cardStyle = 'body { margin: 0; padding: 26px 30px; font: 15px/2 sans-serif; color: #223; background: linear-gradient(120deg, #dcecf6, #f4f1e4) } label { color: #3a7ab0; margin-right: 10px } p { margin: 0 } aside { position: absolute; right: 32px; top: 44px; width: 96px; height: 122px; background: #cfdbe6; border-radius: 6px; font: 52px/122px serif; text-align: center; color: #6d8198 } strong { font: 600 18px ui-monospace, monospace }'
// The names of the cards contain a subfolder. With `recursive`, a folder that is there already is
// no error, so the script can be run again.
mkdirSync(join(folder, 'pictures/id-cards'), { recursive: true })
// The position in samplePersons counts twice: it names the file, from 1 on (the first person is
// id-cards/1.jpg), and it goes into the identity number. A person inserted in the middle therefore
// shifts the files of all that follow.
for (const [index, person] of samplePersons.entries()) {
  const { fullName, sex, birthday } = person
  // The birthday is a row of digits, year first. Number drops the leading zeros: 19870305 becomes
  // 1987 年 3 月 5 日.
  const born = `${birthday.slice(0, 4)} 年 ${Number(birthday.slice(4, 6))} 月 ${Number(birthday.slice(6))} 日`
  // The first character of the name stands in the place of the portrait. A sex of 1 is written as
  // 男, any other value as 女.
  await draw(`id-cards/${index + 1}`, 430, 271, `<style>${cardStyle}</style><aside>${fullName.slice(0, 1)}</aside>
    ${[['姓名', fullName], ['性别', sex === 1 ? '男' : '女'], ['出生', born], ['住址', '福州市鼓楼区溪源路88号']].map(([label, value]) => `<p><label>${label}</label>${value}</p>`).join('')}
    <p style="margin-top: 26px"><label>证件号码</label><strong>${identityNumber(person, index)}</strong></p><small style="color: #999">样例，仅供演示</small>`)
}

/** The title and the slides of each film clip. A slide stays for a minute. */
const clips = {
  'lesson-1': ['投标文件编制要点', ['先读前附表，列出时间和格式要求', '按评分办法安排章节，一条一页', '签章、页码、目录，最后再核对一遍']],
  'lesson-2': ['工程量清单与报价', ['核对清单：漏项、单位、特征描述', '主材询价，注明日期和来源', '复核总价，与控制价作比较']],
  'lesson-3': ['施工现场安全管理', ['进场教育与实名登记', '临边、洞口、用电每日巡查', '隐患整改：责任人、期限、复查']],
}
for (const [name, [title, slides]] of Object.entries(clips)) {
  // The slides are intermediate files beside the list that names them, and are removed once the
  // clip is made.
  const pictures = slides.map((_, index) => join(folder, `${name}-${index}.png`))
  await page.setViewportSize({ width: 640, height: 360 })
  for (const [index, text] of slides.entries()) {
    // The height of 240 and twice the padding of 60 fill the 360 pixels of the viewport. Colour
    // and numeral are picked by the slide's index from three values each, so a fourth slide needs
    // a fourth of both, and a longer clip than the 180 seconds given to ffmpeg.
    await page.setContent(`<body style="margin: 0; padding: 60px 50px; height: 240px; color: #fff; background: ${['#24408e', '#1f6f78', '#7a4a1f'][index]}; font: 24px/2 sans-serif"><small>鹿禾学堂 · ${title}</small><h2>${'一二三'[index]}、${text}</h2>`)
    await page.screenshot({ path: pictures[index] })
  }
  const list = join(folder, `${name}.txt`)
  // The last picture is listed twice, because ffmpeg's concat input doesn't reliably hold the last
  // entry for its duration. Four entries of 60 seconds make 240, which `-t 180` cuts back to three
  // slides of a minute. Base names suffice, as ffmpeg looks for them beside the list.
  writeFileSync(list, [...pictures, pictures.at(-1)].map(path => `file '${basename(path)}'\nduration 60\n`).join(''))
  // At one frame a second, `-g 30` sets a key frame every 30 seconds, and the scene threshold of 0
  // keeps slide changes from adding others.
  const make = (...output) => execFileSync('ffmpeg', ['-v', 'error', '-y', '-f', 'concat', '-safe', '0', '-i', list, '-t', '180', '-r', '1', '-c:v', 'libx264',
    '-preset', 'veryslow', '-tune', 'stillimage', '-crf', '36', '-pix_fmt', 'yuv420p', '-g', '30', '-sc_threshold', '0', ...output])
  // One clip is made as an HLS stream. Its segments can begin only at key frames, so their 30
  // seconds must agree with `-g` above: 180 seconds give six segments. They lie in one .mpeg file,
  // and the playlist points to ranges of it. The others are MP4 files with the index in front, so
  // that playing can start before all is loaded.
  if (name === 'lesson-3') make('-hls_time', '30', '-hls_list_size', '0', '-hls_flags', 'single_file', '-hls_segment_filename', join(folder, 'documents', `${name}.mpeg`), join(folder, 'documents', `${name}.m3u8`))
  else make('-movflags', '+faststart', join(folder, 'documents', `${name}.mp4`))
  // Reached only if ffmpeg succeeded, since execFileSync throws otherwise; slides and list then
  // stay in the folder.
  for (const path of [...pictures, list]) rmSync(path)
}
await browser.close()
