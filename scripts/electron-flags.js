import { readFileSync } from 'node:fs'

/** What Electron has to be told on its command line: the host comes too late to say it. */
export function electronFlags() {
  if (process.platform !== 'linux') return []
  return [
    ...isSandboxForbidden() ? ['--no-sandbox'] : [],
    // Under Wayland a program can neither size nor place its windows.
    ...process.env.DISPLAY ? ['--ozone-platform=x11'] : [],
  ]
}

/** Electron ends at once where its sandbox is forbidden: to root, and by some systems to all programs that aren't installed. */
function isSandboxForbidden() {
  return process.getuid() === 0 || kernel('apparmor_restrict_unprivileged_userns') === '1' || kernel('unprivileged_userns_clone') === '0'
}

function kernel(setting) {
  try {
    return readFileSync(`/proc/sys/kernel/${setting}`, 'utf8').trim()
  } catch {
    // Not every kernel has this setting.
    return undefined
  }
}
