import { maySeeMoment } from './maySeeMoment'
import type { Upload } from './Uploads'
import type { World } from './World'

/** Who has uploaded it, got it in a chat or may see a moment that shows it. */
export const maySeeUpload = (world: World, userId: string, upload: Upload): boolean =>
  upload.ownerId === userId ||
  [...upload.chats].some((chatId) => world.chats.get(chatId)?.members.has(userId)) ||
  world.moments.all.some(
    (moment) =>
      [...moment.mediaUrls, moment.videoThumbnail].includes(upload.path) &&
      maySeeMoment(world, userId, moment),
  )
