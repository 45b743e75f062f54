import { app } from 'electron'
import { config } from '../../framework/config'
import { log } from '../../framework/logger'
import { Component } from '../../framework/registry'
import { freePort } from './free-port'
import { JavaServer } from './java-server'

/** A Java program that may run beside the host. It is switched off in the shipped settings, and nothing starts it. */
export class JavaServerAddon extends Component {
  private server: JavaServer | undefined

  async createServer(): Promise<void> {
    await this.createJavaPorts()
    this.server = new JavaServer(config.get('addons.javaServer'))
    this.server.create()
    app.on('before-quit', ({ defaultPrevented }) => {
      if (defaultPrevented) return
      log.info('[addon:javaServer] before-quit: kill-----------')
      this.server?.kill()
    })
  }

  check(): boolean {
    return this.server?.isRun() ?? false
  }

  /** Finds a free port and names it in the environment, which the Java program inherits. */
  async createJavaPorts(): Promise<void> {
    const { enable, port } = config.get('addons.javaServer')
    if (!enable) return
    const free = await freePort(port)
    process.env.EE_JAVA_PORT = String(free)
    config.set('addons.javaServer.port', free)
  }

  kill(): void {
    if (config.get('addons.javaServer.enable')) this.server?.kill()
  }
}
