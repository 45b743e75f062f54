/** Revenue in 万元, debt in percent, and what the auditors noted; oldest first, up to last year. */
export const finances: [revenueWan: number, liabilitiesRatio: number, memo: string][] = [
  [8_460, 61.2, '设立初期，经审计'], [11_930, 60.4, '经审计'], [15_280, 62.7, '新增市政业务，经审计'], [19_740, 61.9, '经审计'],
  [24_510, 59.8, '购置办公楼，经审计'], [28_360, 58.6, '经审计'], [33_820, 58.1, '增资后经审计'], [41_270, 57.3, '经审计'],
  [48_620, 56.3, '经审计'], [55_140, 54.9, '子公司并表，经审计'], [60_890, 53.5, '经审计'], [67_430, 52.1, '经审计，无保留意见'],
]
