/**
 * Greets the host; in a process without a channel to it, `process.send` is undefined and nothing
 * happens.
 */
export function welcome(): void {
  process.send?.('[child-process] [jobs/example/hello] welcome ! ')
}
