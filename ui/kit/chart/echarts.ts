/*
 * Registers the parts of ECharts that the charts use, and starts a chart in a given element with
 * the colours of the style sheet. What isn't passed to `use` can't be drawn, so a new chart type
 * needs its import, its place in that call and its option type in `ChartOption`. The caller gets
 * an instance without data, and has to set its option and dispose of it.
 */
import { GaugeChart, LineChart, PieChart, type GaugeSeriesOption, type LineSeriesOption, type PieSeriesOption } from 'echarts/charts'
import {
  GraphicComponent, GridComponent, TooltipComponent, type GraphicComponentOption, type GridComponentOption, type TooltipComponentOption,
} from 'echarts/components'
import { init, use, type ComposeOption } from 'echarts/core'
import { LabelLayout } from 'echarts/features'
import { SVGRenderer } from 'echarts/renderers'
import { colourOf } from './colourOf'

/* What the client's charts are made of. Only `LhChart` loads it, so that no screen waits for it. */

use([PieChart, LineChart, GaugeChart, GridComponent, TooltipComponent, GraphicComponent, LabelLayout, SVGRenderer])

export type ChartOption = ComposeOption<
  PieSeriesOption | LineSeriesOption | GaugeSeriesOption | GridComponentOption | TooltipComponentOption | GraphicComponentOption
>

export function drawChart(box: HTMLElement) {
  const axis = {
    axisLine: { show: false },
    axisTick: { show: false },
    axisLabel: { color: colourOf('--ink-2') },
    splitLine: { show: true, lineStyle: { color: colourOf('--line-soft') } },
  }
  // The second argument is a theme, whose values a chart's own option can override. Its colours
  // are read once, at this call, so a chart that is already drawn keeps them if the tokens change.
  return init(box, {
    color: [colourOf('--blue'), colourOf('--teal'), colourOf('--blue-pale')],
    textStyle: { fontFamily: getComputedStyle(box).fontFamily, color: colourOf('--ink') },
    animation: false,
    tooltip: { confine: true, borderWidth: 0, backgroundColor: colourOf('--night'), textStyle: { color: colourOf('--ink-on-blue'), fontSize: 12 } },
    pie: { itemStyle: { borderColor: colourOf('--sheet'), borderWidth: 2 }, label: { color: colourOf('--ink') }, labelLine: { lineStyle: { color: colourOf('--glyph') } } },
    categoryAxis: axis,
    valueAxis: axis,
  })
}
