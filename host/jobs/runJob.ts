import { fork } from 'node:child_process'
import { join } from 'node:path'
import { config } from '../framework/config'
import { endClient } from '../framework/exit'
import { coreLog, log } from '../framework/logger'
import type { JobName } from './main'

/** Runs a job in a process of its own; what it says goes to the log. */
export function runJob(name: JobName, parameters?: unknown): void {
  const child = fork(join(import.meta.dirname, 'jobs.js'), [name, JSON.stringify(parameters ?? null)])
  child.on('message', message => config.get('jobs').messageLog && log.info(message))
  child.on('exit', (code) => {
    if (!code) return
    coreLog.error('[child-process] %s has ended with %s', name, code)
    if (config.get('exception').childExit) endClient()
  })
}
