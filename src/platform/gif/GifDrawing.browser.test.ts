import { expect, test } from 'vitest'
import { tinyGif } from '@/testing/tinyGif'
import { GifDrawing, UnplayableGif } from './GifDrawing'

test('small files that unpack to all of the memory are not played side by side', async () => {
  const [low, high] = [5_600 & 255, 5_600 >> 8]
  const large = tinyGif({ rows: ['r'] })
  large.set([low, high, low, high], 6)
  const open = () => GifDrawing.open(new Blob([large]), 640)
  const first = await open()
  await expect(open()).rejects.toBeInstanceOf(UnplayableGif)
  first.close()
  const next = await open()
  next.close()
})
