import { appendFile, readFile } from 'node:fs/promises'
import type { Plugin } from 'vite'

const FILE = 'licences.md'

/** What only a worker uses; the build itself lists what the page does. */
const ofWorkers = ['mediabunny', '@mediabunny/aac-encoder']

const others = `
## FFmpeg (LGPL-2.1-or-later)

@mediabunny/aac-encoder contains the AAC encoder of FFmpeg.
Its source: https://github.com/FFmpeg/FFmpeg
How it was built: https://github.com/Vanilagy/mediabunny/tree/main/packages/aac-encoder
Its licence: https://www.gnu.org/licenses/old-licenses/lgpl-2.1.html

## Material Icons (Apache-2.0)

Their source: https://github.com/google/material-design-icons
Their licence: https://www.apache.org/licenses/LICENSE-2.0
`

/** Lays beside the built client whose work it contains, as the licences ask. */
export function licences(): Plugin {
  return {
    name: 'licences',
    apply: 'build',
    config: () => ({ build: { license: { fileName: FILE } } }),
    async writeBundle({ dir }) {
      const packages = await Promise.all(ofWorkers.map(licenceOf))
      await appendFile(`${dir}/${FILE}`, [...packages, others].join(''))
    },
  }
}

async function licenceOf(name: string): Promise<string> {
  const read = (file: string) =>
    readFile(new URL(`../node_modules/${name}/${file}`, import.meta.url), 'utf8')
  const { version, license } = JSON.parse(await read('package.json'))
  const source = `Its source: https://www.npmjs.com/package/${name}`
  return `\n## ${name} - ${version} (${license})\n\n${source}\n\n${await read('LICENSE')}`
}
