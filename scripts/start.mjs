import { ensurePackages } from './install.mjs'

ensurePackages()

const { createServer } = await import('vite')
const server = await createServer({ server: { host: process.env.HOST, open: false } })
await server.listen()

const { startUpLines } = await server.ssrLoadModule('/server/demo/startUpLines.ts')
const [address] = server.resolvedUrls?.local ?? []
console.log(`\n  Brindo  ${address}\n`)
for (const line of startUpLines()) console.log(`  ${line}`)
