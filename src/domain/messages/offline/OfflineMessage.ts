import { localDateTimeText } from '@/core/utils/dates'
import { Fields, parseJson } from '@/core/utils/json'
import { ReplyInfo } from '@/domain/chatService/models/ReplyInfo'

/** The order is stored: new members go to the end. */
const types = ['text', 'image', 'video', 'file', 'voice', 'recall'] as const
type OfflineMessageType = (typeof types)[number]

/** A message that waits for the network, or the recall of one. Of messages only texts are queued so far. */
export interface OfflineMessage {
  /** The id under which the message is sent, so that the server's echo meets the row in the list. */
  readonly id: string
  /** The uuid of the account that wrote it: nobody else ever sends it. */
  readonly owner: string
  readonly chatId: string
  readonly type: OfflineMessageType
  readonly content?: string
  readonly localPath?: string
  readonly width?: number
  readonly height?: number
  readonly duration?: number
  readonly fileName?: string
  readonly createdAt: Date
  /** Failed attempts so far. */
  retryCount: number
  readonly burnAfterRead?: boolean
  readonly replyTo?: ReplyInfo
  /** User ids. */
  readonly mentions?: readonly string[]
}

const RECALL = 'recall:'

export const OfflineMessage = {
  recallOf: (id: string, from: Pick<OfflineMessage, 'owner' | 'chatId'>): OfflineMessage => ({
    ...from,
    id: RECALL + id,
    type: 'recall',
    createdAt: new Date(),
    retryCount: 0,
  }),

  /** The id of the message that a recall is about. */
  recalledId: ({ id }: OfflineMessage): string => id.slice(RECALL.length),

  toText: (message: OfflineMessage): string =>
    JSON.stringify({
      id: message.id,
      chatId: message.chatId,
      type: types.indexOf(message.type),
      content: message.content ?? null,
      localPath: message.localPath ?? null,
      width: message.width ?? null,
      height: message.height ?? null,
      duration: message.duration ?? null,
      fileName: message.fileName ?? null,
      createdAt: localDateTimeText(message.createdAt),
      retryCount: message.retryCount,
      owner: message.owner,
      burnAfterRead: message.burnAfterRead,
      replyTo: message.replyTo && ReplyInfo.toJson(message.replyTo),
      mentions: message.mentions,
    }),

  /** Fails for anything but a complete record. */
  fromText: (text: string): OfflineMessage => {
    const json = Fields.of(parseJson(text))
    const replyTo = json.object('replyTo')
    return {
      id: needed(json.text('id')),
      owner: needed(json.text('owner')),
      chatId: needed(json.text('chatId')),
      type: types[Math.trunc(json.number('type') ?? 0)] ?? 'text',
      content: json.text('content'),
      localPath: json.text('localPath'),
      width: json.integer('width'),
      height: json.integer('height'),
      duration: json.integer('duration'),
      fileName: json.text('fileName'),
      createdAt: needed(json.date('createdAt')),
      retryCount: json.integer('retryCount', 0),
      burnAfterRead: json.boolean('burnAfterRead'),
      replyTo: replyTo && ReplyInfo.fromJson(replyTo),
      mentions: json.list('mentions')?.map(String),
    }
  },
}

function needed<T>(value: T | undefined): T {
  if (value === undefined) throw new Error('The queued message is incomplete')
  return value
}
