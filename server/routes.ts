/*
 * Gathers the endpoint tables of the topics, and those for controlling tests, into a single
 * router. It is built once, when this module is first loaded, and splits and sorts the routes at
 * that point, so a lookup only has to walk the finished list. A table takes part only when it is
 * passed to the constructor; importing it is not enough.
 */
import { Router } from './http/Router'
import { controlRoutes } from './testing/controlRoutes'
import { accountRoutes } from './topics/account'
import { announcementRoutes } from './topics/announcements'
import { appContentRoutes } from './topics/appContent'
import { bulletinRoutes } from './topics/bulletins'
import { callRoutes } from './topics/calls'
import { chatRoutes } from './topics/chats'
import { contactRoutes } from './topics/contacts'
import { desktopLoginRoutes } from './topics/desktopLogin'
import { deviceRoutes } from './topics/devices'
import { emojiStoreRoutes } from './topics/emojiStore'
import { encryptionRoutes } from './topics/encryption'
import { fileAssistantRoutes } from './topics/fileAssistant'
import { findingRoutes } from './topics/finding'
import { joiningRoutes } from './topics/joining'
import { mapRoutes } from './topics/maps'
import { mediaRoutes } from './topics/media'
import { meetingHostRoutes } from './topics/meetingHost'
import { meetingRoutes } from './topics/meetings'
import { memberRoutes } from './topics/members'
import { messageActionRoutes } from './topics/messageActions'
import { messageRoutes } from './topics/messages'
import { momentCoverRoutes } from './topics/momentCovers'
import { momentRoutes } from './topics/moments'
import { moneyRoutes } from './topics/moneyInAndOut'
import { newChatRoutes } from './topics/newChats'
import { passwordRoutes } from './topics/password'
import { peopleRoutes } from './topics/people'
import { pinnedMessageRoutes } from './topics/pinnedMessages'
import { premiumRoutes } from './topics/premium'
import { privacyRoutes } from './topics/privacy'
import { pushRoutes } from './topics/pushes'
import { redPacketRoutes } from './topics/redPackets'
import { registrationRoutes } from './topics/registration'
import { reportRoutes } from './topics/reports'
import { sendMessageRoutes } from './topics/sendMessage'
import { sessionRoutes } from './topics/session'
import { sharedMediaRoutes } from './topics/sharedMedia'
import { transcriptionRoutes } from './topics/transcription'
import { transferRoutes } from './topics/transfers'
import { uploadRoutes } from './topics/uploads'
import { walletRoutes } from './topics/wallet'

/**
 * The order of the tables matters only where two routes with the same number of parameters fit one
 * request: the earlier table then wins. `GET /a/:x` and `GET /:y/b` both fit `/a/b`, for example.
 * With different numbers, the route with fewer parameters wins wherever its table stands. The same
 * signature in two tables raises no error; the later one is simply never reached.
 */
export const routes = new Router(
  controlRoutes,
  sessionRoutes,
  desktopLoginRoutes,
  registrationRoutes,
  passwordRoutes,
  accountRoutes,
  privacyRoutes,
  deviceRoutes,
  encryptionRoutes,
  chatRoutes,
  newChatRoutes,
  joiningRoutes,
  memberRoutes,
  announcementRoutes,
  pinnedMessageRoutes,
  messageRoutes,
  sendMessageRoutes,
  messageActionRoutes,
  sharedMediaRoutes,
  transcriptionRoutes,
  uploadRoutes,
  mediaRoutes,
  mapRoutes,
  fileAssistantRoutes,
  contactRoutes,
  findingRoutes,
  peopleRoutes,
  reportRoutes,
  emojiStoreRoutes,
  premiumRoutes,
  pushRoutes,
  walletRoutes,
  moneyRoutes,
  redPacketRoutes,
  transferRoutes,
  bulletinRoutes,
  momentRoutes,
  momentCoverRoutes,
  callRoutes,
  meetingRoutes,
  meetingHostRoutes,
  appContentRoutes,
)
