import type { Gateway } from '../engine/gateway'
import type { Service } from '../service'
import { samplePeople } from './people'

/** Fills an empty store, once. */
export async function loadSamples(service: Service, _gateway: Gateway): Promise<void> {
  if (service.store.users.size) return
  service.transaction(() => samplePeople(service))
}
