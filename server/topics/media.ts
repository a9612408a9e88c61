import { extname } from 'node:path'
import type { Call, SignedInCall } from '../http/Call'
import { RawReply } from '../http/RawReply'
import { Refusal } from '../http/Refusal'
import { open, type Routes } from '../http/Router'
import { maySeeUpload } from '../world/maySeeUpload'
import type { Upload } from '../world/Uploads'
import { replyWithBytes } from './replyWithBytes'

export const mediaRoutes: Routes = {
  'GET /uploads/*': open(showUpload),
  'POST /message/self-media-token': issueSelfMediaToken,
  'POST /message/media-delivery': deliverMedia,
  'GET /replicas/chat/:hash/:variant': open(showReplica),
  'GET /replicas/chat/avatars-v1/:hash': open(showReplica),
  'GET /app/distribution/avatars/:file': open(showAvatarTicket),
}

const privatePath = /^\/uploads\/(?:self\/)?(?:images|videos|voices|files)\//

function showUpload(call: Call) {
  const upload = call.world.uploads.get(decodeURI(call.path))
  if (!upload) throw new Refusal(404, '文件不存在')
  const isPrivate = privatePath.test(upload.path)
  if (isPrivate) refuseStranger(call, upload)
  return replyWithBytes(call, upload, isPrivate ? 'private, no-cache' : 'public, max-age=86400')
}

/** A ticket, the public mode, or a signed-in person who sent or received the upload. */
function refuseStranger({ world, user, query, settings }: Call, upload: Upload) {
  const isSelfMedia = upload.path.startsWith('/uploads/self/')
  if (settings.media_access_mode === 'legacy_public' && !isSelfMedia) return
  if (world.uploads.isTicketFor(query.optionalText('token') ?? '', upload)) return
  if (!user) throw new Refusal(401, 'Token无效或已过期')
  if (!maySeeUpload(world, user.uuid, upload)) throw new Refusal(403, '没有访问权限')
}

function ownUpload({ world, user, body }: SignedInCall): Upload {
  const upload = world.uploads.get(body.text('path'))
  if (!upload || !maySeeUpload(world, user.uuid, upload)) throw new Refusal(404, '文件不存在')
  return upload
}

function issueSelfMediaToken(call: SignedInCall) {
  const upload = ownUpload(call)
  return { url: `${upload.path}?token=${call.world.uploads.issueTicket(upload)}` }
}

/** From a replica that is named by its content; without replicas, videos are read from their own path. */
function deliverMedia(call: SignedInCall) {
  const { world, settings, body, headers } = call
  const upload = ownUpload(call)
  const ticket = world.uploads.issueTicket(upload)
  if (!settings.media_replica) {
    const isStreamed = upload.type.startsWith('video/') && settings.video_range_ticket
    if (!isStreamed) throw new Refusal(404, '暂无可用的媒体副本')
    return { url: `${upload.path}?token=${ticket}` }
  }
  const variant = `${body.integer('width', 0) || 'original'}${extname(upload.path)}`
  return { url: `${originOf(headers)}/chat/${upload.sha256}/${variant}?token=${ticket}` }
}

function showReplica(call: Call) {
  const { world, params, query } = call
  const upload = world.uploads.withTicket(query.optionalText('token') ?? '')
  if (!upload || upload.sha256 !== params.hash) throw new Refusal(403, '没有访问权限')
  return replyWithBytes(call, upload, 'private, no-cache')
}

/** Where a copy of a public avatar lies, and its digest; answered without the usual envelope. */
function showAvatarTicket({ world, params, headers }: Call) {
  const upload = world.uploads.get(`/uploads/avatars/${params.file}`)
  if (!upload) throw new Refusal(404, '文件不存在')
  const { sha256 } = upload
  const url = `${originOf(headers)}/chat/avatars-v1/${sha256}?token=${world.uploads.issueTicket(upload)}`
  return new RawReply(200, { 'Content-Type': 'application/json' }, JSON.stringify({ sha256, url }))
}

const originOf = (headers: Call['headers']) =>
  `${headers['x-forwarded-proto'] ?? 'http'}://${headers.host}`
