/**
 * Makes every picture, animation and tone that the client brings along, into `public/`. Run it after a
 * change in this folder: `node scripts/assets/make.mjs`. An artist may replace any of the files.
 */
import { mkdirSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { chatPattern } from './chatPattern.mjs'
import { drawings } from './emoji/drawings.mjs'
import { lottie } from './lottie.mjs'
import { pngFiles } from './pngFiles.mjs'
import { tones } from './tones/tones.mjs'
import { wavFile } from './tones/wavFile.mjs'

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

save('assets/images/backgrounds/bg5.svg', chatPattern())

for (const [name, tone] of Object.entries(tones)) {
  save(`assets/sounds/${name}.wav`, wavFile(tone))
}
