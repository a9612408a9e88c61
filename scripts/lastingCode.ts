import type { Plugin } from 'vite'

const FOLDER = 'code'

/** What is built bears a fingerprint in its name: a browser that has a file never asks for it again. */
export function lastingCode(): Plugin {
  return {
    name: 'lasting-code',
    config: () => ({ build: { assetsDir: FOLDER } }),
    configurePreviewServer({ middlewares }) {
      middlewares.use(`/${FOLDER}/`, (_request, response, next) => {
        response.setHeader('Cache-Control', 'public, max-age=31536000, immutable')
        next()
      })
    },
  }
}
