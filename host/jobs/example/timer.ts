/**
 * Reports its parameters to the host and ends the process from the callback of `send`, since
 * exiting right away could lose the message.
 */
export class TimerJob {
  constructor(private readonly parameters: unknown) {}

  handle(): void {
    process.send?.(`[child-process] TimerJob params: ${JSON.stringify(this.parameters)}`, () => process.exit(0))
  }
}
