import { execFileSync, spawnSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'

/** Debian packages that the stand-in shell and the tests use. */
const packages = {
  'chromium': 'chromium',
  'Xvfb': 'xvfb',
  'openbox': 'openbox',
  'xdotool': 'xdotool',
  'fc-list': 'fontconfig',
}

/** Path of a program, or undefined. */
export function which(name) {
  return (process.env.PATH ?? '').split(delimiter).map(folder => join(folder, name)).find(existsSync)
}

export function chromium() {
  const found = process.env.CHROMIUM ?? ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'].map(which).find(Boolean)
  if (!found) throw new Error('No Chromium was found. Install it, or name its path in CHROMIUM.')
  return found
}

/** Installs missing packages where that is possible without asking (Debian, as root), and elsewhere throws an error that names them. */
export function prepare() {
  const missing = Object.entries(packages).filter(([program]) => !which(program)).map(([, name]) => name)
  const chinese = which('fc-list') ? execFileSync('fc-list', [':lang=zh', 'family'], { encoding: 'utf8' }).trim() : ''
  if (!chinese) missing.push('fonts-noto-cjk')
  if (!missing.length || process.platform !== 'linux' || install(missing)) return
  throw new Error(`Missing on this machine: ${missing.join(', ')}. Install these packages (or their equivalents) and try again.`)
}

/** A Chromium without windows, if it can be had: the tests in a browser take a quarter less work in it. */
export function headless() {
  const program = 'chromium-headless-shell'
  return which(program) ?? (install([program]) ? which(program) : undefined)
}

function install(names) {
  if (!which('apt-get') || process.getuid?.() !== 0) return false
  console.log(`[setup] installing ${names.join(', ')}`)
  const options = { stdio: ['ignore', 'ignore', 'inherit'], env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } }
  spawnSync('apt-get', ['update', '-qq'], options)
  return spawnSync('apt-get', ['install', '-y', '-qq', '--no-install-recommends', ...names], options).status === 0
}
