import { execFileSync } from 'node:child_process'
import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { parentPort, workerData } from 'node:worker_threads'

/* Draws the pages of a PDF, in a thread of its own. The built service has no file for this script, so modules are looked for from `home`. */
const { pdf, fits, most, home } = workerData
/** The most memory that drawing may take. A scanned page needs half of it, but even a small file can ask for all there is. */
const MOST_MEMORY = 2 ** 30

const load = createRequire(home)
const sharp = load('sharp')
const { PDFiumLibrary, PDFiumModule } = load('@hyzyla/pdfium')

const library = await PDFiumLibrary.initBase({ vendor: withFont })
const document = await library.loadDocument(pdf)
const count = document.getPageCount()
if (!count || count > most) throw new Error(`${count} pages`)
const pages = []
for (const page of document.pages()) {
  const { originalWidth, originalHeight } = page.getOriginalSize()
  const scale = Math.min(fits.width / originalWidth, fits.height / originalHeight)
  if (!Number.isFinite(scale)) throw new Error(`Page ${page.number} can't be read`)
  const [width, height] = [originalWidth, originalHeight].map(length => Math.max(1, Math.round(length * scale)))
  // In a PDF, electronic seals are form fields.
  const { data } = await page.render({ width, height, renderFormFields: true })
  const jpeg = await sharp(data, { raw: { width, height, channels: 4 } }).removeAlpha().jpeg({ quality: 85 }).toBuffer()
  pages.push({ jpeg, width, height })
}
parentPort.postMessage(pages)

/**
 * Many letters of guarantee don't contain their Chinese font: whatever shows them has to bring it. The library looks for fonts in a file system of its
 * own, which is empty. Only the calls that the library itself makes can write a font there.
 */
async function withFont() {
  const program = readFileSync(load.resolve('@hyzyla/pdfium/pdfium.wasm'))
  let calls
  const module = await PDFiumModule({
    locateFile: () => '',
    printErr: () => undefined,
    instantiateWasm(imports, done) {
      calls = { ...imports.env, ...imports.wasi_snapshot_preview1 }
      imports.env.emscripten_resize_heap = size => size <= MOST_MEMORY && calls.emscripten_resize_heap(size)
      WebAssembly.instantiate(program, imports).then(made => done(made.instance, made.module))
      return {}
    },
  })
  const put = (bytes) => {
    const place = module.wasmExports.malloc(bytes.length)
    module.HEAPU8.set(bytes, place)
    return place
  }
  const text = value => put(Buffer.from(`${value}\0`))
  const numbers = (...values) => put(new Uint8Array(Uint32Array.from(values).buffer))

  const font = readFileSync(fontFile())
  const CREATE = 0o101
  const file = calls.__syscall_openat(0, text('/tmp/font.ttc'), CREATE, numbers(0o600))
  calls.fd_write(file, numbers(put(font), font.length), 1, numbers(0))
  calls.fd_close(file)
  const VERSION = 2
  module._FPDF_InitLibraryWithConfig(numbers(VERSION, numbers(text('/tmp'), 0), 0, 0))
  return module
}

function fontFile() {
  switch (process.platform) {
    case 'win32': return `${process.env.SystemRoot}\\Fonts\\simsun.ttc`
    case 'darwin': return '/System/Library/Fonts/STHeiti Light.ttc'
    default: return execFileSync('fc-match', ['--format=%{file}', 'serif:lang=zh-cn'], { encoding: 'utf8' })
  }
}
