import type { SignedInCall } from '../http/Call'
import { RawReply } from '../http/RawReply'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'

export const fileAssistantRoutes: Routes = {
  'GET /chat/file-assistant/:file/file': downloadFile,
}

function downloadFile({ world, user, params }: SignedInCall) {
  const file = world.assistantFiles.get(Number(params.file))
  if (file?.ownerId !== user.uuid) throw new Refusal(404, '文件不存在')
  return new RawReply(200, { 'Content-Type': 'application/octet-stream' }, file.bytes)
}
