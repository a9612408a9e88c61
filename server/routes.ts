import { Router } from './http/Router'
import { controlRoutes } from './testing/controlRoutes'
import { chatListRoutes } from './topics/chatList'
import { messageRoutes } from './topics/messages'
import { sendMessageRoutes } from './topics/sendMessage'
import { sessionRoutes } from './topics/session'
import { settingsRoutes } from './topics/settings'

export const routes = new Router(
  controlRoutes,
  sessionRoutes,
  settingsRoutes,
  chatListRoutes,
  messageRoutes,
  sendMessageRoutes,
)
