/** How an item of the assistant is shown. */
export type AssistantMedia = 'image' | 'video' | 'file'

const images = ['jpg', 'jpeg', 'png', 'gif', 'webp', 'bmp', 'heic', 'heif']
const videos = ['mp4', 'mov', 'm4v', 'webm', 'avi']

/** Its name alone decides. */
export function assistantMedia(name: string): AssistantMedia {
  const dot = name.lastIndexOf('.')
  const ending = dot > 0 ? name.slice(dot + 1).toLowerCase() : ''
  if (images.includes(ending)) return 'image'
  return videos.includes(ending) ? 'video' : 'file'
}
