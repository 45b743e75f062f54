import { benchScreens } from './screens'
import { benchSignIn } from './sign-in'

/** How soon the interface can be used: after signing in, and screen by screen. With `part`, only the screens whose address has it. */
export async function bench(part?: string): Promise<void> {
  if (!part) await benchSignIn()
  await benchScreens(part)
}
