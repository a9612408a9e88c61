/**
 * Draws every picture and animation that the client brings along, into `public/`. Run it after a
 * change in this folder: `node scripts/assets/make.mjs`. An artist may replace any of the files.
 */
import { mkdirSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { drawings } from './emoji/drawings.mjs'
import { lottie } from './lottie.mjs'
import { pngFiles } from './pngFiles.mjs'

const folder = fileURLToPath(new URL('../../public/', import.meta.url))

function save(path, content) {
  const file = join(folder, path)
  mkdirSync(dirname(file), { recursive: true })
  writeFileSync(file, content)
}

for (const [name, drawing] of Object.entries(drawings)) {
  save(`assets/emoji/lottie/${name}.json`, JSON.stringify(lottie(drawing)))
}

for (const [path, picture] of await pngFiles()) save(path, picture)
