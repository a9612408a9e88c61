import { localized } from '@/core/i18n/localized'
import type { JsonObject } from '@/core/utils/json'
import type { ApiClient } from '@/domain/api/ApiClient'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { ApiFailure, failureResponse } from '@/domain/api/apiOutcome'
import {
  type EncryptedCall,
  failureText,
  refusalText,
  unsupportedType,
  wantsOtherMode,
} from '@/domain/api/encryptionTexts'
import { isRefused } from '@/domain/api/isRefused'
import { refusalReasons } from '@/domain/api/refusalReasons'
import { E2EEPayload } from '@/domain/e2ee/E2EEPayload'
import type { E2EEService, MessageSecret } from '@/domain/e2ee/E2EEService'
import { KeyRequestError } from '@/domain/e2ee/KeyRequestError'
import { kindFacts, kindOfWire } from '@/domain/kinds/messageKinds'
import { PrivateMedia } from '@/domain/media/PrivateMedia'
import type { SystemSettingsService } from '@/domain/serverSettings/SystemSettingsService'
import { Chat } from './models/Chat'

/** A message on its way out, in both forms in which it may travel. */
export interface Posting {
  readonly call: EncryptedCall
  readonly chatId: string
  /** The server's number for the kind. */
  readonly type: number
  readonly secret: MessageSecret
  /** The fields of the request when nothing is encrypted. */
  readonly plain: JsonObject
}

/** The message must not go out as it is; asking again would not help. */
const REFUSED = 460

/** Why a message was not posted. */
class Refusal extends Error {
  readonly code: number

  /** @param question what the server was asked before; if it could not answer, the message may wait */
  constructor(message: string, question?: ApiResponse) {
    super(message)
    this.code = !question || isRefused(question) ? REFUSED : -1
  }
}

function asRefusal(error: unknown): Refusal {
  if (error instanceof Refusal) return error
  throw error
}

/** Posts messages encrypted or in the open, as the server's settings want it at that moment. */
export class MessageProtection {
  constructor(
    private readonly api: ApiClient,
    private readonly encryption: E2EEService,
    private readonly settings: SystemSettingsService,
    private readonly getChat: (chatId: string) => Promise<ApiResponse<Chat>>,
  ) {}

  /** @param head the fields that nobody needs to hide */
  async post(path: string, head: JsonObject, posting: Posting): Promise<ApiResponse> {
    const { identityRevision } = this.api
    const attempt = async (): Promise<ApiResponse> => {
      const body = await this.protect(posting).catch(asRefusal)
      // Another account may have signed in meanwhile: nothing goes out in its name.
      if (identityRevision !== this.api.identityRevision) {
        return failureResponse(new ApiFailure('cancel'))
      }
      if (body instanceof Refusal) return { code: body.code, message: body.message }
      return this.api.post(path, { ...head, ...body })
    }
    const first = await attempt()
    const isOutdated = first.code !== 0 && wantsOtherMode(first.message, posting.call)
    const reply = isOutdated ? await attempt() : first
    return { ...reply, message: refusalText(reply.message, posting.call) }
  }

  private async protect(posting: Posting): Promise<JsonObject> {
    const { messageCryptoMode: mode } = await this.settings.getSettings({ forceRefresh: true })
    if (mode === 'plain') return posting.plain
    if (!kindFacts(kindOfWire(posting.type)).isWritten) {
      if (mode === 'strict') throw new Refusal(localized(unsupportedType))
      return posting.plain
    }
    await this.refuseForbiddenLink(posting)
    try {
      return await this.encrypt(posting)
    } catch (error) {
      if (mode === 'compatible') return posting.plain
      const message = error instanceof Error ? error.message : ''
      const question = error instanceof KeyRequestError ? error.reply : undefined
      throw new Refusal(failureText(message, posting.call), question)
    }
  }

  private async encrypt({ chatId, secret }: Posting): Promise<JsonObject> {
    const payload = await this.encryption.encryptMessage(chatId, secret)
    const media = PrivateMedia.references(secret.content)
    return { e2ee: E2EEPayload.toJson(payload), media_refs: media.length > 0 ? media : undefined }
  }

  /** The server cannot look for links in what it cannot read. */
  private async refuseForbiddenLink({ chatId, secret }: Posting): Promise<void> {
    const text = String(secret.content.text ?? '')
    if (!Chat.containsLink(text)) return
    const reply = await this.getChat(chatId)
    if (!reply.data) throw new Refusal(localized(refusalReasons.linkRuleUnknown), reply)
    const restriction = reply.data.outgoingRestriction(text)
    if (restriction) throw new Refusal(restriction)
  }
}
