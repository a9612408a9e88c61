import encodeQR from 'qr'
import { useMemo } from 'react'
import styles from './QrCode.module.css'

/** Modules that stay white around the code; without them it cannot be read. */
const MARGIN = 2

/** Dark modules, row by row, with the margin. */
const modulesOf = (text: string): boolean[][] =>
  encodeQR(text, 'raw', { ecc: 'low', border: MARGIN })

/** A code that other phones can read, black on white in every theme. */
export function QrCode({ text, label }: { text: string; label: string }) {
  const rows = useMemo(() => modulesOf(text), [text])
  const path = rows.flatMap((row, y) => row.map((dark, x) => (dark ? `M${x} ${y}h1v1h-1z` : '')))
  return (
    <svg
      className={styles.code}
      viewBox={`0 0 ${rows.length} ${rows.length}`}
      shapeRendering="crispEdges"
      role="img"
      aria-label={label}
    >
      <path d={path.join('')} />
    </svg>
  )
}

/** The same code as a file. Fails when the engine cannot draw it. */
export async function qrPicture(text: string, size: number, name: string): Promise<File> {
  const rows = modulesOf(text)
  // Whole pixels: a blurred edge is harder to read.
  const pixels = Math.ceil(size / rows.length)
  const canvas = new OffscreenCanvas(rows.length * pixels, rows.length * pixels)
  const context = canvas.getContext('2d')
  if (!context) throw new Error('No room to draw')
  context.fillStyle = '#ffffff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.fillStyle = '#000000'
  for (const [y, row] of rows.entries()) {
    for (const [x, dark] of row.entries()) {
      if (dark) context.fillRect(x * pixels, y * pixels, pixels, pixels)
    }
  }
  return new File([await canvas.convertToBlob()], name, { type: 'image/png' })
}
