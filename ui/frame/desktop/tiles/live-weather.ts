/*
 * Loads the AMap script on first need, asks it for the user's city and then for the weather there.
 * Concurrent and later calls share one loading promise. A missing key, an unknown city or a
 * reported fault gives undefined, while a failed script load rejects.
 */
import { AMAP_KEY, AMAP_SECURITY_CODE } from '@/ui/core/settings'

export interface LiveWeather {
  city: string
  weather: string
  temperature: string | number
}

interface MapService {
  CitySearch: new () => { getLocalCity: (callback: (status: string, result?: { info?: string, city?: string }) => void) => void }
  Weather: new () => { getLive: (city: string, callback: (fault: unknown, weather: LiveWeather) => void) => void }
}

declare global {
  interface Window {
    AMap?: MapService
    _AMapSecurityConfig?: { securityJsCode: string }
  }
}

/**
 * Set by the first call, before anything is awaited, so that simultaneous calls add one script
 * element between them.
 */
let loading: Promise<MapService> | undefined

/** The weather of the place that the online map service finds the user in. */
export async function liveWeather(): Promise<LiveWeather | undefined> {
  if (!AMAP_KEY) return undefined
  const map = await (loading ??= loadMap())
  const weather = new map.Weather()
  const city = await new Promise<string | undefined>(resolve => new map.CitySearch().getLocalCity((status, result) =>
    resolve(status === 'complete' && result?.info === 'OK' ? result.city : undefined)))
  if (!city) return undefined
  return new Promise(resolve => weather.getLive(city, (fault, live) => resolve(fault ? undefined : live)))
}

function loadMap(): Promise<MapService> {
  // AMap reads this setting from the window, so it has to be there before the script runs.
  window._AMapSecurityConfig = { securityJsCode: AMAP_SECURITY_CODE }
  const address = new URL('https://webapi.amap.com/maps')
  // The script calls this global function by name once it is ready, so the address and the window
  // must use the same name.
  const loaded = 'onMapServiceLoaded'
  for (const [key, value] of Object.entries({ v: '2.0', key: AMAP_KEY, plugin: 'AMap.CitySearch,AMap.Weather', callback: loaded })) address.searchParams.set(key, value)
  return new Promise((resolve, reject) => {
    Object.assign(window, { [loaded]: () => window.AMap ? resolve(window.AMap) : reject(new Error('The map service is incomplete')) })
    const script = document.createElement('script')
    script.src = address.href
    script.onerror = () => {
      // Forgets the failed attempt, so the next call adds a new script instead of getting the same
      // rejection.
      loading = undefined
      reject(new Error('The map service can not be reached'))
    }
    document.head.append(script)
  })
}
