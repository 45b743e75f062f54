import { inject, provide, type InjectionKey } from 'vue'
import type { FillData } from '@/contract/documents/fill-data'
import { useRouter } from '@/ui/core/router/router'
import type { Bid } from '../bid'

interface DataFill {
  readonly bid: Bid
  /** All that is picked for the bid. The sections of the form write into it, and it is saved as it stands. */
  readonly fill: FillData
  /** Makes a change that isn't the user's, and so doesn't count as unsaved. */
  readonly settle: (change: () => void) => void
  /** Wraps a request whose answer may change the data. The gauge that shows how complete the data is waits for it. */
  readonly settling: <Answer>(answer: Promise<Answer>) => Promise<Answer>
}

/** The tabs of the page where the bidder's records are edited. */
export type EditPage = 'baseInfo' | 'projectPersonnel' | 'certificate' | 'achievement' | 'financeInfo'

const key: InjectionKey<DataFill> = Symbol('data filling')

export function provideDataFill(filling: DataFill): void {
  provide(key, filling)
}

/** The bid's data, for the sections of the form and their dialogs. */
export function useDataFill() {
  const filling = inject(key)!
  const { entId } = filling.bid
  const router = useRouter()

  /** Opens the page where the bidder's records are edited. */
  function editPage(type: EditPage = 'baseInfo'): void {
    void router.push(entId
      ? { path: '/person-workbench/person/ent-info-list', query: { entId, type } }
      : { path: '/workbench/enterprise-info', query: { type } })
  }

  return { ...filling, editPage }
}
