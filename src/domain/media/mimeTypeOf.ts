const mimeTypes = new Map(
  Object.entries({
    jpg: 'image/jpeg',
    jpeg: 'image/jpeg',
    png: 'image/png',
    gif: 'image/gif',
    webp: 'image/webp',
    heic: 'image/heic',
    mp4: 'video/mp4',
    mov: 'video/quicktime',
    pdf: 'application/pdf',
    // What other clients expect for the newer formats too.
    doc: 'application/msword',
    docx: 'application/msword',
    xls: 'application/vnd.ms-excel',
    xlsx: 'application/vnd.ms-excel',
    ppt: 'application/vnd.ms-powerpoint',
    pptx: 'application/vnd.ms-powerpoint',
    zip: 'application/zip',
    rar: 'application/x-rar-compressed',
  }),
)

/** The MIME type that a file name or path promises. */
export function mimeTypeOf(name: string): string {
  return mimeTypes.get(extensionOf(name)) ?? 'application/octet-stream'
}

/** In small letters; the whole name when it has none. */
export const extensionOf = (name: string): string => name.split('.').at(-1)!.toLowerCase()
