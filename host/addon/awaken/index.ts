import { app } from 'electron'
import { config } from '../../framework/config'
import { log } from '../../framework/logger'
import { Component } from '../../framework/registry'

/** Receives links that open the client. They are only written to the log. */
export class AwakenAddon extends Component {
  private readonly protocol = config.get('addons.awaken.protocol')

  create(): void {
    log.info('[addon:awaken] load')
    // A run from the sources would take the links away from the installed client.
    if (app.isPackaged) app.setAsDefaultProtocolClient(this.protocol)
    this.handleArgv(process.argv)
  }

  /** Whether the command line holds a link, behind the program's path and, in development, the project's. */
  handleArgv(argv: string[]): boolean {
    const link = argv.slice(app.isPackaged ? 1 : 2).find(argument => argument.startsWith(this.protocol))
    return this.handleUrl(link)
  }

  handleUrl(awakeUrlStr: string | undefined): boolean {
    if (!awakeUrlStr || !URL.canParse(awakeUrlStr)) return false
    const { hostname, pathname, search } = new URL(awakeUrlStr)
    log.info('[addon:awaken] awakeUrlInfo:', {
      urlStr: awakeUrlStr, urlHost: hostname, urlPath: pathname, urlParams: search.slice(1),
    })
    return true
  }
}
