import { preview } from 'vite'
import type { TestProject } from 'vitest/node'

declare module 'vitest' {
  interface ProvidedContext {
    address: string
  }
}

/** Serves the built client with the stand-in server while the journeys run. */
export default async function servePreview(project: TestProject) {
  const server = await preview({ preview: { port: 0, strictPort: false }, logLevel: 'error' })
  const [address] = server.resolvedUrls?.local ?? []
  if (!address) throw new Error('The built client has no address')
  project.provide('address', address.replace(/\/$/, ''))
  return () => server.close()
}
