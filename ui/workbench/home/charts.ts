import { clamp } from 'lodash-es'
import type { BidFigure, WorkbenchFigures } from '@/contract/projects/figures'
import { assembleCDNaddr } from '@/ui/core/utils/files'
import { colourOf } from '@/ui/kit/chart/colourOf'
import type { ChartOption } from '@/ui/kit/chart/echarts'

/** The label of a ring's part, at the edge of the chart: its name, and its share below. */
const partLabel = () => ({
  formatter: '{b}\n{share|{c} %}', alignTo: 'edge', edgeDistance: 0, overflow: 'none', lineHeight: 20, rich: { share: { color: colourOf('--ink-2'), lineHeight: 20 } },
} as const)

/** A ring with the shares of the user's open and finished tasks. None if all are of one kind, since it would show nothing. */
export function taskRing({ myTaskUncompleted: open, myTaskFinish: finished }: Partial<WorkbenchFigures>): ChartOption | undefined {
  if (!open || !finished) return undefined
  const share = clamp(Math.round(open / (open + finished) * 100), 1, 99)
  return {
    series: {
      type: 'pie', radius: ['33%', '62%'], emphasis: { disabled: true }, label: partLabel(),
      itemStyle: { shadowBlur: 8, shadowOffsetY: 3, shadowColor: colourOf('--edge') },
      data: [
        { name: '未完成', value: share },
        { name: '已完成', value: 100 - share, itemStyle: { color: colourOf('--blue-pale') } },
      ],
    },
  }
}

/** A half ring with the share of bids that were won. It is grey while none is decided. */
export function resultRing({ allProjWinProcess: won, allProjLoseProcess: lost }: Partial<WorkbenchFigures>): ChartOption | undefined {
  if (won === undefined || lost === undefined) return undefined
  const decided = won > 0 || lost > 0
  const center = ['50%', '70%']
  return {
    tooltip: { formatter: '{b} {c} %' },
    series: [
      {
        type: 'pie', center, radius: ['65%', '90%'], startAngle: 180, endAngle: 360, minAngle: won && lost ? 1 : 0,
        silent: !decided, emphasis: { disabled: true }, label: { show: decided, ...partLabel() }, labelLayout: { hideOverlap: true },
        // Short, so that a label above the ring doesn't reach the text that stands there.
        labelLine: { length: 2 },
        data: [
          { name: '中标', value: won },
          { name: '投标项目数', value: decided ? lost : 100, itemStyle: { color: colourOf(decided ? '--blue-pale' : '--line') } },
        ],
      },
      {
        type: 'pie', center, radius: '30%', silent: true, label: { show: false }, data: [1],
        itemStyle: { color: colourOf('--sheet'), shadowBlur: 6, shadowOffsetY: 2, shadowColor: colourOf('--edge') },
      },
    ],
    graphic: { type: 'image', left: 'center', top: '62%', z: 10, silent: true, style: { image: assembleCDNaddr('workbench/bid-logo.png'), width: 32, height: 32 } },
  }
}

export const lineColours = { 投标数: '--blue', 中标数: '--teal' } as const

const line = (name: keyof typeof lineColours, data: number[]) => {
  const colour = colourOf(lineColours[name])
  const fade = { type: 'linear' as const, x: 0, y: 0, x2: 0, y2: 1, colorStops: [{ offset: 0, color: colour }, { offset: 1, color: `${colour}00` }] }
  return { type: 'line' as const, name, data, color: colour, smooth: true, symbolSize: 10, lineStyle: { width: 4 }, areaStyle: { color: fade, opacity: 0.16 } }
}

/** Days without their year, months with it. */
const dateLabel = ({ dateValue }: BidFigure) => dateValue.length > 7 ? dateValue.slice(5, 10) : dateValue

/** Two lines with the number of bids handed in and won, by day or by month. */
export function statisticLines(points: BidFigure[]): ChartOption {
  return {
    grid: { top: 12, right: 20, bottom: 24, left: 28 },
    tooltip: { trigger: 'axis' },
    xAxis: { type: 'category', boundaryGap: false, data: points.map(dateLabel) },
    yAxis: { type: 'value', min: 0, minInterval: 1 },
    series: [
      line('投标数', points.map(point => point.bidTenderCount)),
      line('中标数', points.map(point => point.bidAwardCount)),
    ],
  }
}
