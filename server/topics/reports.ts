/*
 * Takes reports about users, groups, channels and moments. A report must have a known reason and
 * an existing target, and the same user can report a target once.
 */
import type { SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'
import type { World } from '../world/World'

export const reportRoutes: Routes = {
  'POST /report': takeReport,
}

/**
 * A type that is missing here has no known reason and is refused, apart from moments, which skip
 * this table.
 */
const reasons: Record<string, readonly string[]> = {
  user: ['spam', 'fake', 'violence', 'porn', 'harassment', 'copyright', 'other'],
  group: ['spam', 'fake', 'violence', 'porn', 'harassment', 'copyright', 'other'],
  channel: ['spam', 'false_info', 'violence', 'adult_content', 'other'],
}

function takeReport({ world, user, body }: SignedInCall) {
  const type = body.text('target_type')
  const targetId = body.text('target_id')
  const description = body.optionalText('description') ?? ''
  const reason = body.text('reason')
  // Moments are reported in the reporter's own words.
  const isKnown = type === 'moment' || reasons[type]?.includes(reason)
  if (!isKnown || description.length > 500) {
    throw new Refusal(400, '参数错误')
  }
  if (!exists(world, type, targetId)) throw new Refusal(404, '举报对象不存在')
  // The reason is not part of the key, so a second report with another reason is still a repeat.
  const report = `${user.uuid} ${type} ${targetId}`
  if (world.reports.has(report)) throw new Refusal(409, '您已举报过该内容，请等待处理')
  world.reports.add(report)
}

function exists(world: World, type: string, id: string): boolean {
  // Moments are looked up by number, the others by their text id.
  if (type === 'moment') return world.moments.get(Number(id)) !== undefined
  return (type === 'user' ? world.users.find(id) : world.chats.get(id)) !== undefined
}
