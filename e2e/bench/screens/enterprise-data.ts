/*
 * Lists two tabs of the enterprise-info page, each also measured for switching to a neighbouring
 * inner tab and back. The first has its certificates replaced beforehand.
 */
import type { Service } from '@/service/service'
import type { Screen } from '../screens'

/** Everybody gets three certificates. */
function certify({ store, nextId, transaction }: Service) {
  // Taken before the removal below, as it is the template for every new certificate; 4 persons
  // would end up with 12 copies, each with its own id and `puId`.
  const certificate = store.personCertificates.all()[0]!
  transaction(() => {
    store.personCertificates.removeWhere(() => true)
    for (const { id: puId } of store.persons.all()) {
      for (let count = 0; count < 3; count++) store.personCertificates.put({ ...certificate, id: nextId(), data: { ...certificate.data, puId } })
    }
  })
}

const tab = (place: number) => `.header-tabs [role=tab]:nth-child(${place})`

export const screens: Screen[] = [
  {
    address: '/workbench/enterprise-info?type=projectPersonnel', prepare: certify, list: '/lh-bidctr/uws/ent/user/mgr/do_user_query',
    inner: [tab(2), tab(3)],
  },
  { address: '/workbench/enterprise-info?type=achievement', opener: '.tabs .fill', field: '.work-dialog input', inner: [tab(4), tab(5)] },
]
