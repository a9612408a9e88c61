import { ensurePackages } from './install.mjs'

ensurePackages()
const { ensureChromium } = await import('./chromium.mjs')
const { run } = await import('./run.mjs')

process.env.CHROMIUM = ensureChromium()
run('tsc', '--noEmit')
run('biome', 'check', '--error-on-warnings', '.')
run('vitest', 'run', ...process.argv.slice(2))
