import { ensurePackages } from './install.mjs'

ensurePackages()

const { createServer } = await import('vite')
const server = await createServer({
  server: { host: process.env.HOST ?? '127.0.0.1', open: false },
})
await server.listen()

const { startUpLines } = await server.ssrLoadModule('/server/demo/startUpLines.ts')
const { port } = server.httpServer.address()
console.log(`\n  Brindo  http://localhost:${port}/\n`)
// To the browser another site: a second person has a storage of their own there.
console.log(`  For a second person in the same browser: http://127.0.0.1:${port}/\n`)
for (const line of startUpLines()) console.log(`  ${line}`)
