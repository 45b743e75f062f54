import { ref, watch } from 'vue'
import type { ResponseEnvelope } from '@/contract/envelope'
import { countedDay } from '../request/last-answer'

/**
 * Counts what moves bid projects on, back or away: what the user has done, and each new day, which brings openings nearer.
 * The bidder's certificates count, too: match scores go by them; and the members, whom projects name. Where it changes,
 * what shows projects is loaded anew.
 */
export const projectMoves = ref(0)

watch(countedDay, () => projectMoves.value++, { flush: 'sync' })

/**
 * For a request that moves projects: `export const saveOpenBid = moving(post('/lh-bidctr/…/open_bid_save'))`. It counts
 * however it ends: where it is refused, a colleague may have been faster, and without an answer it may have been done.
 */
export function moving<Question extends unknown[], Data>(ask: (...question: Question) => Promise<ResponseEnvelope<Data>>) {
  return async (...question: Question): Promise<ResponseEnvelope<Data>> => {
    try {
      return await ask(...question)
    } finally {
      projectMoves.value++
    }
  }
}
