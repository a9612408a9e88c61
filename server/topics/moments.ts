import type { SignedInCall } from '../http/Call'
import type { Routes } from '../http/Router'
import type { Moment } from '../world/Moment'
import { maySeeMoment } from '../world/maySeeMoment'
import type { World } from '../world/World'

export const momentRoutes: Routes = {
  'GET /moment/list': listMoments,
  // Nobody has chosen a cover.
  'GET /moment/cover': () => ({ image: null, version: 0 }),
}

function listMoments({ world, user, query }: SignedInCall) {
  const author = query.optionalText('user_id')
  const page = query.integer('page', 1)
  const size = query.integer('page_size', 20)
  const found = world.moments
    .filter((moment) => maySeeMoment(world, user.uuid, moment))
    .filter((moment) => !author || world.users.find(author)?.uuid === moment.userId)
    .sort((a, b) => b.createdAt.getTime() - a.createdAt.getTime())
  const rows = found.slice((page - 1) * size, page * size)
  return { list: rows.map((moment) => momentView(world, moment)), total: found.length }
}

function momentView(world: World, moment: Moment) {
  const author = world.users.get(moment.userId)
  return {
    id: moment.id,
    user_id: author?.id ?? 0,
    user_name: author?.nickname ?? '',
    user_avatar: author?.avatar ?? null,
    content: moment.content,
    content_type: moment.contentType,
    media_urls: moment.mediaUrls,
    video_thumbnail: moment.videoThumbnail ?? null,
    topics: [],
    visibility: moment.visibility,
    created_at: moment.createdAt.toISOString(),
    like_count: 0,
    comment_count: 0,
    share_count: 0,
    is_liked: false,
    status: 1,
  }
}
