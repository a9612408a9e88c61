import decodeQR from 'qr/decode.js'
import { expect, test } from 'vitest'
import { drawQrCard } from './drawQrCard'

const card = { name: 'Ann '.repeat(40), payload: 'zintra://user/ann', hint: 'Scan me' }

test.each(['/icon-512.png', { letter: 'A', colors: ['#96b7de', '#527baf'] }] as const)(
  'a saved card with %j is read by other phones',
  async (picture) => {
    const bitmap = await createImageBitmap(await drawQrCard({ ...card, picture, id: '123456' }))
    expect(bitmap.width).toBe(1080)
    const context = new OffscreenCanvas(bitmap.width, bitmap.height).getContext('2d')!
    context.drawImage(bitmap, 0, 0)
    const read = decodeQR(context.getImageData(0, 0, bitmap.width, bitmap.height))
    expect(read).toBe(card.payload)
  },
)
