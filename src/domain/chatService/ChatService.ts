import type { JsonObject } from '@/core/utils/json'
import type { ApiClient } from '@/domain/api/ApiClient'
import type { E2EEService } from '@/domain/e2ee/E2EEService'
import type { SystemSettingsService } from '@/domain/serverSettings/SystemSettingsService'
import { announcementOperations } from './announcementOperations'
import { answerAlways } from './answerAlways'
import { conversationOperations } from './conversationOperations'
import { inviteOperations } from './inviteOperations'
import { MessageProtection } from './MessageProtection'
import { type Memory, MessageReader } from './MessageReader'
import { memberOperations } from './memberOperations'
import { messageOperations } from './messageOperations'
import { searchOperations } from './searchOperations'
import { sendingOperations } from './sendingOperations'

/**
 * The client's one way to the server's chats and messages. No operation throws: each answers an
 * `ApiResponse`, with code -1 for a reply that cannot be read. One spoilt item never costs its list.
 */
export type ChatService = ReturnType<typeof createChatService>

export function createChatService(
  api: ApiClient,
  encryption: E2EEService,
  settings: SystemSettingsService,
  memory: Memory = async () => undefined,
) {
  const conversations = conversationOperations(api)
  const reader = new MessageReader(encryption, api, memory)
  const protection = new MessageProtection(api, encryption, settings, conversations.getChat)
  return {
    ...answerAlways({
      ...conversations,
      ...memberOperations(api),
      ...inviteOperations(api),
      ...announcementOperations(api),
      ...messageOperations(api, reader),
      ...sendingOperations(protection, reader),
      ...searchOperations(api),
    }),

    /** Reads the message of an event; undefined when that is impossible. */
    parseIncomingMessage: (json: JsonObject) => reader.read(json),
  }
}
