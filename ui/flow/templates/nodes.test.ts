/*
 * Checks which nodes `readNodes` keeps and where it finds their roles.
 */
import { expect, it } from 'vitest'
import { readNodes } from './nodes'

it('reads the steps of a flow template without its start and end nodes, with the roles in charge', () => {
  const nodes = [
    { id: 'start_service', name: '开始' },
    { id: 'analysis_service', name: '项目分析', bindData: '{"wbRoleName":"投标专员"}' },
    { id: 'cost_calc_service', name: '成本测算', bindData: '{}' },
    { id: 'doc_build_service', name: '编辑标书', bindData: 'damaged' },
    { id: 'submit_bid_doc_service', name: '递交', bindData: '' },
    { id: 'open_bid_service', name: '开标' },
    { id: 'doc_audit_service', name: '标书审核', bindDataWbRoleName: '主管' },
    { id: 'end_01', name: '结束' },
  ]
  // The results tell two cases apart: bound data without a readable role, as in '{}' or 'damaged',
  // gives an empty text, while 开标, which binds nothing, has no role at all.
  expect(readNodes(nodes).map(({ name, role }) => [name, role])).toEqual(
    [['项目分析', '投标专员'], ['成本测算', ''], ['编辑标书', ''], ['递交', undefined], ['开标', undefined], ['标书审核', '主管']])
})
