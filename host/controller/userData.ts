/*
 * Stores values for the page under keys that the page chooses, among them search histories with
 * the newest word first. A history is changed by reading the whole list, building a new one and
 * writing that back. Answers carry status 0, or -1 when no word was given.
 */
import type { SearchKeyword, UserDataAnswer } from '@/contract/host'
import { Controller, type ChannelsOf } from '../framework/controllers'
import { services } from '../service/services'

const MOST_WORDS = 10

export class UserDataController extends Controller implements ChannelsOf<'userData'> {
  addSearchKeywords({ key, value }: { key: string, value: SearchKeyword }): UserDataAnswer<SearchKeyword[]> {
    if (!value?.word) return { status: -1, data: [], message: '请传入关键词' }
    const words = keywords(key)
    // A repeated word is neither moved to the front nor given the new id. The status is still 0,
    // so only the message tells this case apart.
    if (words.some(each => each.word === value.word)) return { status: 0, data: words, message: '已经含有关键词' }
    // With ten words stored, the new one makes eleven and the cut removes the last, which is the
    // oldest.
    const data = [value, ...words].slice(0, MOST_WORDS)
    services('database.userData').setData(key, data)
    return done(data)
  }

  findSearchKeywordList({ key }: { key: string }) {
    return done(keywords(key))
  }

  deleteAllHistory({ key }: { key: string }) {
    services('database.userData').clearData(key)
    return done<SearchKeyword[]>([])
  }

  deleteItem({ key, id }: { key: string, id: number }) {
    const words = keywords(key)
    services('database.userData').setData(key, words.filter(each => each.id !== id))
    // Answers with what was removed, taken from the list as read before the write; an unknown id
    // gives an empty list.
    return done(words.filter(each => each.id === id))
  }

  getJsonValue({ key }: { key: string }) {
    return done(services('database.userData').findAll(key))
  }

  setJsonData({ key, value }: { key: string, value: unknown }) {
    services('database.userData').setData(key, value)
  }
}

function keywords(key: string): SearchKeyword[] {
  const value = services('database.userData').findAll(key)
  // `setJsonData` can put a value of another kind under the same key. It then counts as an empty
  // history, and the next word added overwrites it.
  return Array.isArray(value) ? value : []
}

function done<Data>(data: Data): UserDataAnswer<Data> {
  return { status: 0, data, message: 'success' }
}
