import { readdirSync, readFileSync } from 'node:fs'
import { chromium } from 'playwright'
import { findChromium } from '../chromium.mjs'

const folder = new URL('./pictures/', import.meta.url)
const EDGE = 96

/** Renders each drawing of `pictures/`; answers the files by name. */
export async function pngFiles() {
  const browser = await chromium.launch({ executablePath: findChromium() })
  const page = await browser.newPage({ viewport: { width: EDGE, height: EDGE } })
  const files = {}
  for (const name of readdirSync(folder)) {
    await page.setContent(`<body style="margin:0">${readFileSync(new URL(name, folder), 'utf8')}`)
    files[name.replace('.svg', '.png')] = await page.screenshot({ omitBackground: true })
  }
  await browser.close()
  return files
}
