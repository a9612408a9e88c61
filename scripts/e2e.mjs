import { ensurePackages } from './install.mjs'

ensurePackages()
const { ensureChromium } = await import('./chromium.mjs')
const { run } = await import('./run.mjs')

process.env.CHROMIUM = ensureChromium()
run('vite', 'build')
run('vitest', 'run', '--config', 'e2e/vitest.config.ts', ...process.argv.slice(2))
