import type { DictCode, DictNode } from '@/contract/platform/reference'
import { text } from '../../engine/read'
import { values, type Entry } from './dictionary-values'

const dictionaries = new Map(Object.entries(values).map(([code, [name, entries]]) =>
  [code, { nodeVal: code, showName: name, nodeValPath: '/', subNodeList: entries.map(entry => nodeOf(entry, '/')) }]))

const names = new Map([...dictionaries].map(([code, root]) => [code, new Map(labels(root))]))

function nodeOf([nodeVal, showName, below]: Entry, above: string): DictNode {
  const nodeValPath = `${above}${nodeVal}/`
  return { nodeVal, showName, nodeValPath, ...below && { subNodeList: below.map(entry => nodeOf(entry, nodeValPath)) } }
}

function labels(node: DictNode): [string, string][] {
  return [[node.nodeVal, node.showName], ...(node.subNodeList ?? []).flatMap(labels)]
}

/** The root of a dictionary; a number and its digits name the same one. */
export function dictionary(code: unknown): DictNode | undefined {
  return dictionaries.get(text(code))
}

/** The label behind a stored value, or behind the last value of a path such as "/428/429/". */
export function dictionaryName(code: DictCode, value: string | number | undefined): string {
  const last = String(value ?? '').split('/').filter(Boolean).at(-1) ?? ''
  return names.get(String(code))?.get(last) ?? ''
}
