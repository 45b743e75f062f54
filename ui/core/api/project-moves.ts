import { ref } from 'vue'
import type { ResponseEnvelope } from '@/contract/envelope'
import { succeeded } from '../request/request'

/** Counts what the user has done that moves a bid project on, back or away. What shows projects follows it. */
export const projectMoves = ref(0)

/** For the wrapper of such an action: `export const saveOpenBid = moving(post('/lh-bidctr/…/open_bid_save'))`. */
export function moving<Question extends unknown[], Data>(ask: (...question: Question) => Promise<ResponseEnvelope<Data>>) {
  return async (...question: Question): Promise<ResponseEnvelope<Data>> => {
    const reply = await ask(...question)
    if (succeeded(reply)) projectMoves.value++
    return reply
  }
}
