import { execFileSync, spawn } from 'node:child_process'
import { existsSync } from 'node:fs'
import { join } from 'node:path'
import type { Config } from '../../framework/config'
import { log } from '../../framework/logger'
import { extraResourcesDir, logDir } from '../../framework/paths'
import { Component } from '../../framework/registry'

type Settings = Config['addons']['javaServer']

/** Where a Java runtime keeps its program, on the systems for which the client may bring a runtime. */
const runtimes: Partial<Record<NodeJS.Platform, string[]>> = {
  win32: ['bin', 'javaw.exe'],
  darwin: ['Contents', 'Home', 'bin', 'java'],
}

/** The commands that list every process with its command line. */
const listings: Partial<Record<NodeJS.Platform, [string, string[]]>> = {
  win32: ['powershell', ['-NoProfile', '-Command', 'Get-CimInstance Win32_Process | % { "$($_.ProcessId) $($_.CommandLine)" }']],
  darwin: ['ps', ['-A', '-o', 'pid=,command=']],
}

/** The Java program that runs beside the host: started, found again and ended by its file's name. */
export class JavaServer extends Component {
  constructor(private readonly settings: Settings) {
    super()
  }

  create(): void {
    const { enable, jreVersion, name, opt, port } = this.settings
    const runtime = runtimes[process.platform]
    if (!enable || !runtime) return
    const program = join(extraResourcesDir(), name)
    log.info('[addon:javaServer] jar file path:', program)
    if (!existsSync(program)) return log.error('[addon:javaServer] throw error:', new Error('java program does not exist'))

    const options = opt.replace('${port}', process.env.EE_JAVA_PORT ?? String(port)).replace('${path}', () => logDir())
    // No system shell reads the options, so they are parted here: at blanks, except within quotes.
    const list = [...options.matchAll(/(?:[^\s"]|"[^"]*")+/g)].map(([option]) => option.replaceAll('"', ''))
    const command = [join(extraResourcesDir(), jreVersion, ...runtime), '-jar', ...list, program] as const
    log.info('[addon:javaServer] cmdStr:', command.join(' '))
    const [java, ...rest] = command
    spawn(java, rest, { detached: true, stdio: 'ignore' }).on('error', error => log.error('[addon:javaServer] throw error:', error)).unref()
  }

  kill(): void {
    for (const pid of this.processes()) {
      log.info('[addon:javaServer] java程序退出 pid: ', pid)
      process.kill(pid, 'SIGKILL')
    }
  }

  isRun(): boolean {
    return this.processes().length > 0
  }

  private processes(): number[] {
    const listing = listings[process.platform]
    if (!listing) return []
    return execFileSync(...listing, { encoding: 'utf8' }).split('\n')
      .filter(line => /java/i.test(line) && line.includes(this.settings.name))
      .map(line => Number.parseInt(line, 10))
  }
}
