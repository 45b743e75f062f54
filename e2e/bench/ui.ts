import { benchScreens } from './screens'
import { benchSignIn } from './sign-in'

/** How soon the interface can be used: after signing in, and screen by screen. A part of an address measures those screens alone. */
export async function bench(part?: string): Promise<void> {
  if (!part) await benchSignIn()
  await benchScreens(part)
}
