import { fileURLToPath } from 'node:url'
import { type Plugin, runnerImport } from 'vite'

const sharedTexts = fileURLToPath(new URL('../src/core/i18n/texts.ts', import.meta.url))
const module = /^texts:(zhCN|zhTW|en)$/

/** Cuts the shared texts into one module for each language, `texts:en` and so on: a client loads one of them. */
export function textTables(): Plugin {
  return {
    name: 'text-tables',
    resolveId: (source) => (module.test(source) ? `\0${source}` : undefined),
    async load(id) {
      const [, language] = module.exec(id.slice(1)) ?? []
      if (!language) return
      this.addWatchFile(sharedTexts)
      const { texts } = (await runnerImport<typeof import('../src/core/i18n/texts')>(sharedTexts))
        .module
      const table = Object.entries(texts).map(([key, text]) => [key, text[language as 'en']])
      return `export default ${JSON.stringify(Object.fromEntries(table))}`
    },
  }
}
