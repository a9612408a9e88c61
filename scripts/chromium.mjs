import { execFileSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']

/** The browser of this machine: `CHROMIUM`, else the first one on the path. */
export function findChromium() {
  const folders = (process.env.PATH ?? '').split(delimiter)
  const found = folders.flatMap((folder) => names.map((name) => join(folder, name)))
  return [process.env.CHROMIUM, ...found].find((file) => file && existsSync(file))
}

/** Installs Debian's package where this user may; says what to do where not. */
export function ensureChromium() {
  const found = findChromium()
  if (found) return found
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    console.log('Installing Chromium for the tests…')
    const environment = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' }
    const run = (...args) =>
      execFileSync('apt-get', args, { stdio: ['ignore', 'ignore', 'inherit'], env: environment })
    run('update', '-qq')
    run('install', '-y', '-qq', 'chromium', 'fonts-noto-cjk', 'fonts-noto-color-emoji')
  }
  const installed = findChromium()
  if (!installed) {
    console.error('The tests need Chromium: install it, or name its file in CHROMIUM.')
    process.exit(1)
  }
  return installed
}
