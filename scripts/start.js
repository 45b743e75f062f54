import { spawn } from 'node:child_process'

await import('./build.js')

const service = spawn(process.execPath, ['dist/service/main.js'], { stdio: 'inherit' })
service.on('exit', code => process.exit(code ?? 0))
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => service.kill(signal))
