import type { ComponentType } from 'react'
import { extensionOf } from '@/domain/media/mimeTypeOf'
import AudioIcon from '~icons/ic/round-audio-file'
import DocumentIcon from '~icons/ic/round-description'
import ZipIcon from '~icons/ic/round-folder-zip'
import PictureIcon from '~icons/ic/round-image'
import FileIcon from '~icons/ic/round-insert-drive-file'
import PdfIcon from '~icons/ic/round-picture-as-pdf'
import SlidesIcon from '~icons/ic/round-slideshow'
import TableIcon from '~icons/ic/round-table-chart'
import TextIcon from '~icons/ic/round-text-snippet'
import VideoIcon from '~icons/ic/round-video-file'

interface FileKind {
  readonly Icon: ComponentType
  readonly color: string
}

const kinds: readonly (readonly [extensions: string, Icon: ComponentType, color: string])[] = [
  ['pdf', PdfIcon, '#e53935'],
  ['doc docx', DocumentIcon, '#2196f3'],
  ['xls xlsx', TableIcon, '#4caf50'],
  ['ppt pptx', SlidesIcon, '#ff9800'],
  ['zip rar 7z', ZipIcon, '#9c27b0'],
  ['mp3 wav aac m4a', AudioIcon, '#e91e63'],
  ['mp4 mov avi', VideoIcon, '#00bcd4'],
  ['jpg jpeg png gif webp', PictureIcon, '#8bc34a'],
  ['txt', TextIcon, '#607d8b'],
]

const byExtension = new Map<string, FileKind>(
  kinds.flatMap(([extensions, Icon, color]) =>
    extensions.split(' ').map((extension) => [extension, { Icon, color }] as const),
  ),
)

const anyFile: FileKind = { Icon: FileIcon, color: '#238659' }

/** The icon and colour of a file, by what its name ends in. */
export const fileKindOf = (name: string): FileKind => byExtension.get(extensionOf(name)) ?? anyFile
