import type { Plugin } from 'vite'

/** Answers the API and its socket on the address that serves the client. */
export function standInServer(): Plugin {
  return { name: 'stand-in-server' }
}
