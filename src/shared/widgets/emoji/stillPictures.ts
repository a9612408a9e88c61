import { drawAnimation, showStill } from './drawAnimation'

const pictures = new Map<string, string>()
const drawing = new Set<string>()
const listeners = new Set<() => void>()

/** The animations standing still, each drawn once however often it is shown. */
export const stillPictures = {
  subscribe(listener: () => void): () => void {
    listeners.add(listener)
    return () => listeners.delete(listener)
  },

  /** The address of the picture; undefined until it has been drawn. */
  addressOf(asset: string): string | undefined {
    if (!drawing.has(asset)) {
      drawing.add(asset)
      void draw(asset).catch((error) => {
        // The next view tries again.
        drawing.delete(asset)
        console.debug('[Emoji]', asset, error)
      })
    }
    return pictures.get(asset)
  },
}

async function draw(asset: string): Promise<void> {
  const stage = document.createElement('div')
  const animation = await drawAnimation(stage, asset, new AbortController().signal)
  if (animation) showStill(animation)
  const picture = new Blob([stage.innerHTML], { type: 'image/svg+xml' })
  animation?.destroy()
  pictures.set(asset, URL.createObjectURL(picture))
  for (const listener of [...listeners]) listener()
}
