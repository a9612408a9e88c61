import { type LocalFile, localFiles } from '@/platform/localFiles'

/** A blue JPEG, as a person would pick it. */
export async function aPhoto(width = 1200, height = 800): Promise<LocalFile> {
  const canvas = document.createElement('canvas')
  canvas.width = width
  canvas.height = height
  const context = canvas.getContext('2d')!
  context.fillStyle = '#3399ff'
  context.fillRect(0, 0, width, height)
  const blob = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg'))
  return localFiles.keep(blob!, 'photo.jpg')
}
