/*
 * Enters the records of the main company through the same request paths that a user's browser
 * would call, signed in as the specialist. The persons go first, because the company information
 * looks up its legal representative among them and the achievements look up their managers. All
 * jobs share one clock, which is moved into the past for each job and forward again for each
 * request. Every validity date is counted from the moment this function was called, not from the
 * moved clock. The data folders sample copies what is stored here, so it has to run afterwards.
 */
import dayjs from 'dayjs'
import { omit } from 'lodash-es'
import type { StoredFile } from '@/contract/files'
import type { SampleSource } from '../files'
import { mainCompanyName, sampleViewer } from '../people'
import type { Samples } from '../samples'
import { achievements, clientOf } from './achievements'
import { credits, honours, others, qualifications } from './certificates'
import { finances } from './finances'
import { identityNumber, samplePersons, type SamplePerson } from './persons'

/** The main company's own records, entered one by one as its specialist would. */
export async function sampleCompanyData(samples: Samples) {
  const { clock, store, files, file, idCard } = samples
  const viewer = sampleViewer(samples, 'specialist')
  // Each record is entered some minutes after the one before.
  const act: Samples['act'] = (path, request) => {
    // The clock moves before the request is made, so a job that starts at 09:20 stores its first
    // record at 09:24 and its second at 09:28.
    clock.set(clock.now() + 4 * 60_000)
    return samples.act(path, request, viewer)
  }
  // Read before any job moves the clock. A later reading would shift all the dates by up to
  // several weeks, and a certificate meant to be nearly expired could already have ended.
  const now = dayjs(clock.now())
  const day = (ahead: number) => now.add(ahead, 'day').format('YYYY-MM-DD')
  const images = (source: SampleSource, name: string): StoredFile[] => [files.show(file(source, name))]
  const certificate = (...words: Parameters<Samples['certificate']>): StoredFile[] => [files.show(samples.certificate(...words))]

  async function information() {
    await act('/lh-bidctr/uws/bs_inf/enterprise_inf_mgr/do_info_edit', {
      enterpriseName: mainCompanyName, enterpriseScale: '4', companyType: '1', enterpriseType: '1',
      enterpriseAddress: '福州市鼓楼区溪源路88号', postalCode: '350001', enterpriseContacts: '陈知行', mobile: '13800000012',
      bidStaffTotal: 326, bidSeniorTotal: 28, bidIntermediateTotal: 74, bidPrimaryTotal: 96, bidMechanicTotal: 108, bidProjectManagerTotal: 20,
      faxNo: '0591-80000089', enterpriseWebsite: 'https://luxi-build.example',
      safetyLicenseStart: `${day(-400)} 00:00:00`, safetyLicenseEnd: `${day(694)} 23:59:59`,
      orgStructureImgList: images('organisation', '组织架构图'), safetyLicenseImgList: certificate(mainCompanyName, '安全生产许可证'),
    })
    // The legal representative is the stored person whose hasLegal is 1. This finds somebody only
    // after the persons have been entered; otherwise puId would be undefined.
    await act('/lh-bidctr/uws/bs_inf/enterprise_inf_mgr/do_bussiness_info_edit', {
      enterpriseCreditCode: '91350100MA2XK7Q424', enterpriseRegisterCapital: 12_000, companyType: '1',
      puId: store.persons.find(({ data }) => data.hasLegal === 1)?.id, companyAddress: '福州市鼓楼区溪源路88号',
      registrationAuthority: '福州市市场监督管理局', registrationDate: '2021-06-10', foundDate: '2011-03-18',
      businessEndType: 0, businessStartDate: '2011-03-18', businessEndDate: '2041-03-17',
      enterpriseBusinessScope: '房屋建筑工程、市政公用工程施工总承包；建筑装修装饰工程专业承包；工程项目管理；建筑材料销售。',
      busiLicenseImgList: images('licence', '营业执照'),
    })
    await act('/lh-bidctr/uws/bs_inf/enterprise_inf_mgr/do_bank_info_edit', {
      bankFullname: '海丝银行股份有限公司福州溪源支行', bankAccountNo: '6200000035010000126', bankAddress: '福州市鼓楼区溪源路102号',
      bankMobile: '0591-80000166', bankInfImgList: images('bankPermit', '开户许可证'),
    })
  }

  async function person(sample: SamplePerson, index: number) {
    // The birthday goes into the identity number only and is not sent as a field of its own.
    const { certificates, ...facts } = omit(sample, 'birthday')
    // The default hasLegal of 2 stands before the spread facts, so that a sample person who brings
    // a 1 overrides it. Adding 10 to the index keeps the end of the mobile number at two digits,
    // 10 for the first person and 23 for the fourteenth.
    await act('/lh-bidctr/uws/ent/user/mgr/do_user_add', {
      projectUserInf: {
        hasLegal: 2, ...facts, idCard: identityNumber(sample, index),
        mobile: `138000004${String(index + 10)}`, address: '福州市鼓楼区溪源路88号',
        idcardHeadImg: files.show(idCard(index)), idcardEmblemImg: images('idCardBack', '身份证国徽面')[0],
      },
    })
    // The new person's id is read back as that of the last row, so persons must be entered
    // strictly one after the other. Two at once could attach their papers to the wrong person.
    const puId = store.persons.all().at(-1)!.id
    // Persons with another status, or with none, are left without proof of social insurance and
    // without a labour contract.
    if (facts.userStatus === 1) {
      await act('/lh-bidctr/uws/ent/user/mgr/do_user_social_mdf', { puId, socialSecImgList: images('socialSecurity', '社保缴纳证明') })
      await act('/lh-bidctr/uws/ent/user/mgr/do_user_contract_mdf', {
        puId, labContractTimeStart: day(-500), labContractTimeEnd: day(595), labContractImgList: images('labourContract', '劳动合同'),
      })
    }
    for (const { specialties = [], endsIn, ...held } of certificates) {
      // A certificate with endsIn counts as issued 1,095 days before its end: 18 gives an issue
      // date 1,077 days ago and an end in 18 days, while -40 gives one that ended 40 days ago.
      // Without endsIn no dates are sent. The certificate's own fields are spread after these and
      // win, which is how a title keeps its effectiveDateType of 1.
      const validity = endsIn === undefined ? {} : { effectiveDateType: 0, issueDate: day(endsIn - 1_095), effectiveDate: day(endsIn) }
      await act('/lh-bidctr/uws/ent/project_user_certificate_mgr/do_certificate_add', {
        puId,
        projectUserCertificateInf: {
          ...validity, ...held, dtos: specialties.map(infCode => ({ infCode })),
          ctfImgList: certificate(facts.fullName, held.ctfName, held.ctfCode),
        },
      })
    }
  }

  async function certificates() {
    // Company certificates run for 1,826 days, so one that ends in 210 days was issued 1,616 days
    // ago. Without endsIn the certificate has type 1 and no end date.
    const validity = (endsIn?: number) => endsIn === undefined
      ? { ctfEffectiveType: 1, ctfAuthDate: day(-620) }
      : { ctfEffectiveType: 0, ctfAuthDate: day(endsIn - 1_826), ctfEffectiveDate: day(endsIn) }

    for (const [ctfName, ctfCode, levels, ctfStatus, endsIn] of qualifications) {
      await act('/lh-bidctr/uws/ent/ent_certificate_qualif_mgr/do_certificate_add', {
        entCertificateQualifInf: {
          ctfName, ctfCode, ctfStatus, ...validity(endsIn), ctfAuthOrg: '省住房和城乡建设厅',
          companyQualifTypeList: levels.map(infCode => ({ infCode, ctfLevelName: '' })),
          ctfImgList: certificate(mainCompanyName, ctfName, ctfCode, true), ctfCopyImgList: certificate(mainCompanyName, `${ctfName}副本`, ctfCode, true),
        },
      })
    }
    for (const [index, [ctfName, ctfLevel, ctfAuthOrg]] of honours.entries()) {
      // Honours have no number in their list, so one is made from the position, beginning with
      // RY2024101.
      const ctfCode = `RY2024${index + 101}`
      await act('/lh-bidctr/uws/ent/ent_certificate_honor_mgr/do_certificate_add', {
        entCertificateHonorInf: { ctfName, ctfCode, ctfLevel, ctfAuthOrg, ctfStatus: 1, ...validity(), ctfImgList: certificate(mainCompanyName, ctfName, ctfCode) },
      })
    }
    for (const [ctfName, ctfAuthOrg, ctfStatus] of credits) {
      // The end date follows the status: 210 days ahead for status 1, and 12 days in the past for
      // any other.
      await act('/lh-bidctr/uws/ent/ent_certificate_credit_mgr/do_certificate_add', {
        entCertificateCreditInf: { ctfName, ctfAuthOrg, ctfStatus, ...validity(ctfStatus === 1 ? 210 : -12), ctfImgList: certificate(mainCompanyName, ctfName) },
      })
    }
    for (const [ctfName, ctfCode, ctfAuthOrg] of others) {
      await act('/lh-bidctr/uws/ent/ent_certificate_other_mgr/do_certificate_add', {
        entCertificateOtherInf: { ctfName, ctfCode, ctfAuthOrg, ctfStatus: 1, ...validity(540), ctfImgList: certificate(mainCompanyName, ctfName, ctfCode) },
      })
    }
  }

  async function performances() {
    // The search goes by duty alone and not by company, so it gives the main company's people only
    // while the table holds no others. That is another reason why the data folders are filled
    // later.
    const heads = (duties: string[]) => store.persons.filter(({ data }) => duties.includes(data.duty)).map(({ id }) => id)
    const [managers, leads] = [heads(['1', '3', '4']), heads(['2'])]
    for (const { buildBidType, images: papers, works } of achievements) {
      for (const [index, [projName, performType, projContractAmtWan, year]] of works.entries()) {
        const built = buildBidType === 102
        // Only works of type 102 get a varying status, a winning amount and a technical lead. The
        // managers take turns: with five of them, the work at index 6 gets the one at index 1. The
        // project code joins year, type and position, so the first work of type 102, from 2023,
        // becomes E35012023010210.
        await act('/lh-bidctr/uws/bs_inf/ent_performance_inf_mgr/do_performance_add', {
          entPerformanceInf: {
            buildBidType, performType, projName, projContractAmtWan, projCode: `E3501${year}0${buildBidType}${index + 10}`,
            projAddr: '福建省福州市', ...clientOf('福州', projName),
            projStartDate: `${year - 1}-03-12`, projEndDate: `${year}-11-20`, projStatus: built ? [3, 3, 2, 1][index % 4] : 3,
            projBuildAmtWan: Math.round(projContractAmtWan * 0.97), projHitBidAmtWan: built ? projContractAmtWan : undefined, projQuality: '合格',
            projManagerPuId: managers[index % managers.length], projTechePuId: built ? leads[0] : undefined,
            ...Object.fromEntries(papers.slice(0, 1 + index % papers.length).map(([list, source, name]) => [list, images(source, name)])),
          },
        })
      }
    }
  }

  async function finance() {
    const lastYear = now.year() - 1
    for (const [index, [revenueWan, liabilitiesRatio, infMemo]] of finances.entries()) {
      const revenueAmt = revenueWan * 10_000
      // The list is oldest first and its last entry belongs to last year, so the year is counted
      // back from there: with twelve entries, index 0 is eleven years before last year and index
      // 11 is last year itself. Amounts are stored in yuan, so 8,460 万元 becomes 84,600,000.
      await act('/lh-bidctr/uws/ent/ent_finance_inf_mgr/do_finance_add', {
        entFinanceInf: {
          yearNum: String(lastYear - finances.length + 1 + index), revenueAmt, netAssetsAmt: revenueAmt * 0.42, liabilitiesRatio,
          netProfitAmt: revenueAmt * 0.037, assetsTotalAmt: revenueAmt * 0.95, infMemo, attachImgList: images('auditReport', '审计报告'),
        },
      })
    }
  }

  // By the company's log, entering all this took weeks.
  const work = [...samplePersons.map((each, index) => () => person(each, index)), information, certificates, performances, finance]
  for (const [index, each] of work.entries()) {
    // Jobs stand two days apart and the last one lies two days back. With 14 persons and four
    // further jobs, the first runs 36 days ago in the hour of 9, and the last 2 days ago in the
    // hour of 10, since 17 % 8 is 1.
    clock.set(now.subtract((work.length - index) * 2, 'day').hour(9 + index % 8).valueOf())
    await each()
  }
  // Without this the clock would stay at the time of the last finance record for whatever runs
  // next.
  clock.set(undefined)
}
