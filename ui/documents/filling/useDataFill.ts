import { inject, provide, type InjectionKey } from 'vue'
import type { FillData } from '@/contract/documents/fill-data'
import { useRouter } from '@/ui/core/router/router'
import type { Bid } from '../bid'

interface DataFill {
  readonly bid: Bid
  /** All that is picked for the bid. The blocks write into it; it is saved as it stands. */
  readonly fill: FillData
  /** Around a change that isn't the user's: nobody is asked about it. */
  readonly settle: (change: () => void) => void
  /** Around a question whose answer may change the data: how complete they are isn't told before. */
  readonly settling: <Answer>(answer: Promise<Answer>) => Promise<Answer>
}

/** A tab of the bidder's records. */
export type EditPage = 'baseInfo' | 'projectPersonnel' | 'certificate' | 'achievement' | 'financeInfo'

const key: InjectionKey<DataFill> = Symbol('data filling')

export function provideDataFill(filling: DataFill): void {
  provide(key, filling)
}

/** For the blocks of the data filling and the dialogs in them. */
export function useDataFill() {
  const filling = inject(key)!
  const { entId } = filling.bid
  const router = useRouter()

  /** Opens the records that the block picks from, to be changed there. */
  function editPage(type: EditPage = 'baseInfo'): void {
    void router.push(entId
      ? { path: '/person-workbench/person/ent-info-list', query: { entId, type } }
      : { path: '/workbench/enterprise-info', query: { type } })
  }

  return { ...filling, editPage }
}
