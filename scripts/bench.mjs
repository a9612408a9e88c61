import { readdirSync } from 'node:fs'
import { ensurePackages } from './install.mjs'

ensurePackages()
// What users get, without the checks that help developers.
process.env.NODE_ENV = 'production'
const { ensureChromium } = await import('./chromium.mjs')
const { createServer } = await import('vite')
const { chromium } = await import('playwright')

const executablePath = ensureChromium()
const wanted = process.argv[2] ?? ''
const files = readdirSync('bench').filter(
  (file) => /\.bench\.tsx?$/.test(file) && file.includes(wanted),
)

const server = await createServer({
  logLevel: 'error',
  mode: 'production',
  server: { port: 0 },
  optimizeDeps: { entries: files.map((file) => `bench/${file}`) },
})
await server.listen()
const browser = await chromium.launch({ executablePath })
try {
  console.log('How many times as long as the plainest calls of the engine:')
  for (const file of files) {
    // Each in a profile of its own: what one leaves in the database must not slow the next.
    const page = await browser.newPage({ viewport: { width: 390, height: 844 } })
    await page.route('**/empty', (route) =>
      route.fulfill({ contentType: 'text/html', body: '<!doctype html>' }),
    )
    await page.goto(`${server.resolvedUrls.local[0]}empty`)
    const lines = await page.evaluate(measure, `/bench/${file}`)
    console.log(lines.join('\n'))
    await page.close()
  }
} finally {
  await browser.close()
  await server.close()
}

/** Runs in the page. A file exports functions that prepare comparisons, or that answer their lines. */
async function measure(file) {
  const { compare } = await import('/bench/compare.ts')
  const lines = []
  for (const prepare of Object.values(await import(file))) {
    const prepared = await prepare()
    const isWritten = typeof prepared[0] === 'string'
    lines.push(...(isWritten ? prepared : await compare(prepared)))
  }
  return lines
}
