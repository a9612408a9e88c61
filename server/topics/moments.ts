/*
 * Lets people publish moments, read them in several lists, like and comment on them, and hide
 * them. Handlers that name one moment go through existingMoment, or through ownMoment where the
 * author alone may act. Moments, likes, comments and the time of the last look sit in
 * world.moments. Nothing is counted in advance: like counts, hot topics and the unread count are
 * worked out from those lists at each request. Likes and comments also send socket frames to the
 * people concerned.
 */
import type { SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'
import type { Moment } from '../world/Moment'
import type { MomentComment } from '../world/Moments'
import { maySeeMoment } from '../world/maySeeMoment'
import type { User } from '../world/Users'
import type { World } from '../world/World'

export const momentRoutes: Routes = {
  'GET /moment/list': listMoments,
  'GET /moment/search': searchMoments,
  'GET /moment/topics/hot': listHotTopics,
  'POST /moment/publish': publish,
  'GET /moment/:moment': (call) => momentView(call, existingMoment(call)),
  'GET /moment/:moment/detail': (call) => momentView(call, existingMoment(call)),
  'PUT /moment/:moment': changeAudience,
  'DELETE /moment/:moment': removeMoment,
  'POST /moment/:moment/like': like,
  'POST /moment/:moment/unlike': unlike,
  'GET /moment/:moment/comments': listComments,
  'POST /moment/:moment/comment': comment,
  'POST /moment/:moment/block': hideMoment,
  'POST /moment/block-user/:user': hideAuthor,
  'GET /moment/my/moments': listOwnMoments,
  'GET /moment/my/likes': listLikedMoments,
  'GET /moment/my/comments': listReceivedComments,
  'GET /moment/my/received-likes': listReceivedLikes,
  'GET /moment/unread-count': countUnseen,
  'POST /moment/mark-viewed': ({ world, user }) => {
    // countUnseen counts what came after this time.
    world.moments.viewedAt.set(user.uuid, new Date())
  },
}

/**
 * Audience and hiding are separate tests: maySeeMoment decides who is allowed, isHidden what the
 * caller has put away. The status is not looked at here, so a caller that must leave out held
 * moments tests it itself.
 */
const visibleMoments = ({ world, user }: SignedInCall) =>
  world.moments.all.filter(
    (moment) =>
      maySeeMoment(world, user.uuid, moment) && !world.moments.isHidden(user.uuid, moment),
  )

function existingMoment(call: SignedInCall): Moment {
  const { world, user, params } = call
  const moment = world.moments.get(Number(params.moment))
  // A moment the caller may not see gets the same answer as one that does not exist.
  if (!moment || !maySeeMoment(world, user.uuid, moment)) throw new Refusal(404, '动态不存在')
  return moment
}

function ownMoment(call: SignedInCall): Moment {
  const moment = existingMoment(call)
  // Comes after the lookup, so a 403 is given just for moments the caller can see.
  if (moment.userId !== call.user.uuid) throw new Refusal(403, '没有操作权限')
  return moment
}

function listMoments(call: SignedInCall) {
  const { world, query } = call
  const author = query.optionalText('user_id')
  const page = query.integer('page', 1)
  const size = query.integer('page_size', 20)
  // An unknown author gives undefined, which equals no userId, so the list is empty. Page 2 with
  // size 20 is slice(20, 40), and total counts the matches before that cut.
  const found = visibleMoments(call).filter(
    ({ userId, status }) => status === 1 && (!author || world.users.find(author)?.uuid === userId),
  )
  const rows = found.slice((page - 1) * size, page * size)
  return { list: rows.map((moment) => momentView(call, moment)), total: found.length }
}

function searchMoments(call: SignedInCall) {
  const keyword = call.query.text('keyword').trim().toLowerCase()
  const found = visibleMoments(call).filter(
    ({ content, topics, status }) =>
      status === 1 && [content, ...topics].some((text) => text.toLowerCase().includes(keyword)),
  )
  return { list: found.map((moment) => momentView(call, moment)) }
}

function listHotTopics({ world }: SignedInCall) {
  const posts = new Map<string, number>()
  for (const { topics, visibility, status } of world.moments.all) {
    if (visibility !== 1 || status !== 1) continue
    for (const topic of topics) posts.set(topic, (posts.get(topic) ?? 0) + 1)
  }
  // The sort is stable and a Map keeps insertion order, so topics with equal counts stay in the
  // order they were first met. After the cut, ids are ranks from 1 to at most 20, and the first
  // three are hot.
  const list = [...posts]
    .sort(([, a], [, b]) => b - a)
    .slice(0, 20)
    .map(([name, count], index) => ({ id: index + 1, name, post_count: count, is_hot: index < 3 }))
  return { list }
}

function publish({ world, user, body, settings }: SignedInCall) {
  if (!settings.enable_moment_post) throw new Refusal(403, '发布功能已关闭')
  const content = body.optionalText('content')?.trim() ?? ''
  const contentType = body.integer('content_type')
  const mediaUrls = body.texts('media_urls')
  const videoThumbnail = body.optionalText('video_thumbnail')
  const visibility = body.integer('visibility')
  if (contentType !== 1 && contentType !== 2 && contentType !== 3) throw invalid()
  if (visibility !== 1 && visibility !== 2 && visibility !== 4) throw invalid()
  // A thumbnail does not count as content: without text or media the moment is refused.
  if (content === '' && mediaUrls.length === 0) throw new Refusal(400, '动态内容不能为空')
  const files = videoThumbnail ? [...mediaUrls, videoThumbnail] : mediaUrls
  // An unknown address yields undefined, which is not the caller's uuid either, so a missing file
  // and somebody else's file are refused alike.
  if (files.some((url) => world.uploads.get(url)?.ownerId !== user.uuid)) {
    throw new Refusal(400, '文件不存在')
  }
  // A held moment starts with status 0, which keeps it out of listMoments, searchMoments and
  // listHotTopics; its author still finds it through listOwnMoments.
  const isHeld = settings.moment_post_review_enabled
  const moment = world.moments.post({
    userId: user.uuid,
    content,
    contentType,
    mediaUrls,
    videoThumbnail,
    topics: body.texts('topics'),
    visibility,
    status: isHeld ? 0 : 1,
  })
  return { id: moment.id, status: moment.status }
}

function changeAudience(call: SignedInCall) {
  const visibility = call.body.integer('visibility')
  if (visibility !== 1 && visibility !== 4) throw invalid()
  ownMoment(call).visibility = visibility
}

function removeMoment(call: SignedInCall) {
  call.world.moments.remove(ownMoment(call).id)
}

function like(call: SignedInCall) {
  const { world, user } = call
  const { id, userId } = existingMoment(call)
  const { moments } = world
  // A repeated like ends here: no second entry, and no second frame to the author.
  if (moments.likes.some((one) => one.momentId === id && one.userId === user.uuid)) return
  moments.likes.push({
    id: moments.nextId(),
    momentId: id,
    userId: user.uuid,
    createdAt: new Date(),
  })
  if (userId !== user.uuid) world.sockets.send([userId], { type: 'moment_like', moment_id: id })
}

function unlike(call: SignedInCall) {
  const { moments } = call.world
  const { id } = existingMoment(call)
  // Keeps each like that is on another moment or from another person. The array is replaced, so
  // code must read moments.likes afresh and not hold on to an earlier one.
  moments.likes = moments.likes.filter(
    (one) => one.momentId !== id || one.userId !== call.user.uuid,
  )
}

function listComments(call: SignedInCall) {
  const { id } = existingMoment(call)
  const page = call.query.integer('page', 1)
  const size = call.query.integer('page_size', 20)
  const comments = call.world.moments.comments.filter(({ momentId }) => momentId === id)
  // New comments are pushed at the end, so reversing gives the newest first. Of 45 comments, page
  // 1 with size 20 shows the 45th down to the 26th.
  const rows = comments.toReversed().slice((page - 1) * size, page * size)
  return { list: rows.map((one) => commentView(call.world, one)), total: comments.length }
}

/** The author hears of it, and so does everybody who has had a say before and may still see it. */
function comment(call: SignedInCall) {
  const { world, user, body } = call
  const { moments, sockets } = world
  const moment = existingMoment(call)
  const { id, userId } = moment
  const content = body.text('content').trim()
  const earlier = moments.comments.filter(({ momentId }) => momentId === id)
  const written = { id: moments.nextId(), momentId: id, userId: user.uuid, content }
  const added = { ...written, createdAt: new Date() }
  moments.comments.push(added)

  if (userId !== user.uuid) sockets.send([userId], { type: 'moment_comment', moment_id: id })
  // The Set gives a single frame to somebody who has commented three times. The writer and the
  // author are taken out, as the author already gets moment_comment. If Ben and Eve have commented
  // on Ann's moment and Ben writes again, Ann gets moment_comment and Eve gets moment_reply.
  const others = new Set(earlier.map((one) => one.userId))
  for (const known of [user.uuid, userId]) others.delete(known)
  const readers = [...others].filter((other) => maySeeMoment(world, other, moment))
  sockets.send(readers, { type: 'moment_reply', moment_id: id })
  return commentView(world, added)
}

/**
 * Hiding works on the lists built from visibleMoments; a direct request by id still finds the
 * moment.
 */
function hideMoment(call: SignedInCall) {
  call.world.moments.hide(call.user.uuid, existingMoment(call).id)
}

function hideAuthor({ world, user, params }: SignedInCall) {
  const author = world.users.find(params.user!)
  if (!author) throw new Refusal(404, '用户不存在')
  world.moments.hide(user.uuid, author.uuid)
}

function listOwnMoments(call: SignedInCall) {
  const own = call.world.moments.all.filter(({ userId }) => userId === call.user.uuid)
  return { list: own.map((moment) => momentView(call, moment)) }
}

function listLikedMoments(call: SignedInCall) {
  const liked = new Set(
    call.world.moments.likes
      .filter(({ userId }) => userId === call.user.uuid)
      .map(({ momentId }) => momentId),
  )
  // Follows the order of moments.all, not that of the likes, and drops what has since been hidden
  // or closed to the caller.
  const found = visibleMoments(call).filter(({ id }) => liked.has(id))
  return { list: found.map((moment) => momentView(call, moment)) }
}

function listReceivedComments({ world, user }: SignedInCall) {
  const { comments } = world.moments
  const list = comments.flatMap((one) => {
    if (one.userId === user.uuid) return []
    const moment = world.moments.get(one.momentId)
    const isOwn = moment?.userId === user.uuid
    // A comment counts as an answer if the caller has commented on the same moment before it, told
    // by the smaller id. If the caller wrote comment 5, comment 6 is an answer and comment 4 is
    // not. This needs nextId to hand out rising numbers.
    const isAnswer = comments.some(
      ({ momentId, userId, id }) =>
        momentId === one.momentId && userId === user.uuid && id < one.id,
    )
    if (!moment || !(isOwn || isAnswer) || !maySeeMoment(world, user.uuid, moment)) return []
    const type = isOwn ? 'received_comment' : 'received_reply'
    return [{ ...reactionView(world, moment, one), type, content: one.content }]
  })
  return { list: list.toReversed() }
}

function listReceivedLikes({ world, user }: SignedInCall) {
  const list = world.moments.likes.flatMap((one) => {
    const moment = world.moments.get(one.momentId)
    // A removed moment gives undefined here and falls out together with other people's moments.
    if (moment?.userId !== user.uuid || one.userId === user.uuid) return []
    return [{ ...reactionView(world, moment, one), type: 'like' }]
  })
  return { list: list.toReversed() }
}

function countUnseen(call: SignedInCall) {
  // Without a viewing time the count starts from 0, so everything received is unseen.
  const since = call.world.moments.viewedAt.get(call.user.uuid)?.getTime() ?? 0
  const received = [...listReceivedComments(call).list, ...listReceivedLikes(call).list]
  return { count: received.filter((one) => Date.parse(one.created_at) > since).length }
}

const invalid = () => new Refusal(400, '参数错误')

/** Authors go by their number here. */
const authorView = (author: User | undefined) => ({
  user_id: author?.id ?? 0,
  user_name: author?.nickname ?? '',
  user_avatar: author?.avatar ?? null,
})

/**
 * Serves comments and likes alike, so it asks for just the three fields it needs from either.
 */
function reactionView(
  world: World,
  moment: Moment,
  { id, userId, createdAt }: Pick<MomentComment, 'id' | 'userId' | 'createdAt'>,
) {
  return {
    id,
    moment_id: moment.id,
    ...authorView(world.users.get(userId)),
    moment_brief: moment.content.slice(0, 50),
    created_at: createdAt.toISOString(),
  }
}

function commentView(world: World, one: MomentComment) {
  return {
    id: one.id,
    moment_id: one.momentId,
    ...authorView(world.users.get(one.userId)),
    content: one.content,
    created_at: one.createdAt.toISOString(),
  }
}

function momentView({ world, user }: SignedInCall, moment: Moment) {
  const likes = world.moments.likes.filter(({ momentId }) => momentId === moment.id)
  const comments = world.moments.comments.filter(({ momentId }) => momentId === moment.id)
  return {
    id: moment.id,
    ...authorView(world.users.get(moment.userId)),
    content: moment.content,
    content_type: moment.contentType,
    media_urls: moment.mediaUrls,
    video_thumbnail: moment.videoThumbnail ?? null,
    topics: moment.topics,
    visibility: moment.visibility,
    created_at: moment.createdAt.toISOString(),
    like_count: likes.length,
    comment_count: comments.length,
    share_count: 0,
    is_liked: likes.some(({ userId }) => userId === user.uuid),
    status: moment.status,
  }
}
