import { ref, watch } from 'vue'
import type { ResponseEnvelope } from '@/contract/envelope'
import { countedDay } from '../request/last-answer'

/**
 * Goes up when lists of bid projects may have changed: the user has moved a project, changed the bidder's certificates,
 * which match scores go by, or the members, whom projects name, or a new day has brought openings nearer. Whatever shows
 * projects is then loaded anew.
 */
export const projectMoves = ref(0)

watch(countedDay, () => projectMoves.value++, { flush: 'sync' })

/**
 * For a request that moves projects: `export const saveOpenBid = moving(post('/lh-bidctr/…/open_bid_save'))`. A failed
 * request counts, too: if it was refused, a colleague may have been faster, and without an answer it may have been
 * done.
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
