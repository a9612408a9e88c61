import { randomUUID } from 'node:crypto'
import { extname } from 'node:path'
import type { ReceivedFile, SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'
import type { AppSettings } from '../world/AppSettings'

export const uploadRoutes: Routes = {
  'POST /upload/image': (call) => save(call, 'images', fileOf(call)),
  'POST /upload/video': (call) => save(call, 'videos', fileOf(call)),
  'POST /upload/voice': (call) => save(call, 'voices', fileOf(call)),
  'POST /upload/file': (call) => save(call, 'files', fileOf(call)),
  'POST /upload/avatar': saveAvatar,
  'POST /upload/video-chunk': saveVideoChunk,
}

type Folder = 'images' | 'videos' | 'voices' | 'files'

const sizeLimits: Record<Folder, keyof AppSettings> = {
  images: 'max_image_size',
  videos: 'max_video_size',
  voices: 'max_voice_size',
  files: 'max_file_size',
}

function fileOf({ file }: SignedInCall): ReceivedFile {
  if (!file || file.bytes.length === 0) throw new Refusal(400, '请选择要上传的文件')
  return file
}

function save(call: SignedInCall, folder: Folder, file: ReceivedFile) {
  const { world, user, settings, body } = call
  refuseTooLarge(file.bytes.length, Number(settings[sizeLimits[folder]]))
  const chat = world.chats.get(body.optionalText('chat_id') ?? '')
  const upload = world.uploads.save({
    folder: chat?.isSelf ? `self/${folder}` : folder,
    fileName: `${randomUUID()}${extension(file)}`,
    bytes: file.bytes,
    ownerId: user.uuid,
  })
  return { url: upload.path, size: file.bytes.length }
}

function refuseTooLarge(bytes: number, limitMiB: number) {
  if (bytes > limitMiB * 1024 * 1024) throw new Refusal(413, '文件过大')
}

const extension = (file: ReceivedFile) =>
  extname(file.name)
    .toLowerCase()
    .replace(/[^.\w]/g, '')

function saveAvatar(call: SignedInCall) {
  const { world, user, settings } = call
  const file = fileOf(call)
  refuseTooLarge(file.bytes.length, settings.max_image_size)
  const unique = `${user.id}_${Date.now()}_${randomUUID().slice(0, 8)}`
  const upload = world.uploads.save({
    folder: 'avatars',
    fileName: `avatar_${unique}${extension(file) || '.jpg'}`,
    bytes: file.bytes,
  })
  return { url: upload.path }
}

/** Chunks come in order; one that was received already may come again. */
function saveVideoChunk(call: SignedInCall) {
  const { world, user, settings, body } = call
  const { chunkedVideos } = world.uploads
  const file = fileOf(call)
  const offset = body.integer('offset')
  const size = body.integer('size')
  const key = `${user.uuid} ${body.text('request_id')}`
  refuseTooLarge(size, settings.max_video_size)

  const video = chunkedVideos.get(key) ?? { bytes: Buffer.alloc(0) }
  const end = offset + file.bytes.length
  if (offset > video.bytes.length || end > size) throw new Refusal(400, '参数错误')
  if (end > video.bytes.length) {
    video.bytes = Buffer.concat([video.bytes.subarray(0, offset), file.bytes])
  }
  chunkedVideos.set(key, video)
  if (end < size) return { next: end }
  video.url ??= save(call, 'videos', { ...file, bytes: video.bytes }).url
  return { next: size, url: video.url }
}
