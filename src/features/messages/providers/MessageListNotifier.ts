import { Notifier } from '../../../core/container/Notifier'
import type { ApiResponse } from '../../../core/services/api/ApiResponse'
import type { MessageItem, ReplyInfo } from '../models/MessageItem'

export interface TextOptions {
  burnAfterRead?: boolean
  /** User ids. */
  mentions?: readonly string[]
  replyTo?: ReplyInfo
  /** Called when the text waits for the network. */
  onQueued?: () => void
}

export interface ImageOptions {
  burnAfterRead?: boolean
  burnAfterSeconds?: number
  caption?: string
  /** The failed row that is sent again. */
  retryId?: string
}

export interface ImageFileOptions extends ImageOptions {
  width?: number
  height?: number
  skipCompress?: boolean
}

export interface LocationToSend {
  latitude: number
  longitude: number
  title?: string
  address?: string
  burnAfterRead?: boolean
  burnAfterSeconds?: number
}

/** A red packet or transfer that the wallet has just made on the server. */
export interface WalletMessage {
  /** JSON text. */
  payload: string
  senderName: string
  senderAvatar?: string
}

const notBuiltYet = (): never => {
  throw new Error('Not built yet')
}

/** The messages of one conversation, newest first. */
export class MessageListNotifier extends Notifier<readonly MessageItem[]> {
  constructor(readonly chatId: string) {
    super([])
  }

  /** Shows what the device has; call it as soon as the conversation is about to open. */
  prepareForOpen(): Promise<void> {
    return notBuiltYet()
  }

  /** The conversation is on screen: loads the newest page. */
  initialize(): Promise<void> {
    return notBuiltYet()
  }

  /** Loads the newest page again. */
  loadMessages(): Promise<void> {
    return notBuiltYet()
  }

  /** Loads the page before the oldest one. */
  loadMoreMessages(): Promise<void> {
    return notBuiltYet()
  }

  /** Pages back until the message is there; false when it is not found. */
  ensureMessageLoaded(_id: string): Promise<boolean> {
    return notBuiltYet()
  }

  /** Whether the conversation is on screen, and what arrives therefore read. */
  setActive(_isActive: boolean): void {
    notBuiltYet()
  }

  /** Pictures and videos around a position, for the viewer; undefined when there are none. */
  mediaWindow(
    _seq: number,
    _newer: boolean,
  ): Promise<{ messages: MessageItem[]; next: number } | undefined> {
    return notBuiltYet()
  }

  /** Recalled or deleted, so that the viewer must not show it. */
  mediaHidden(_id: string): boolean {
    return notBuiltYet()
  }

  /** Empties list and cache, after the server has cleared the history. */
  clearConfirmedHistory(): Promise<void> {
    return notBuiltYet()
  }

  /** Uncovers a locked row; the seconds until it goes, or undefined when there is nothing to uncover. */
  revealBurnMessage(_id: string): number | undefined {
    return notBuiltYet()
  }

  /** Answers the text to show when the message was refused, else undefined. */
  sendTextMessage(_text: string, _options?: TextOptions): Promise<string | undefined> {
    return notBuiltYet()
  }

  /** The queue has given up on this message. */
  markQueuedMessageFailed(_id: string): void {
    notBuiltYet()
  }

  sendImageMessage(_path: string, _options?: ImageFileOptions): Promise<void> {
    return notBuiltYet()
  }

  sendImageFromBytes(
    _bytes: Uint8Array<ArrayBuffer>,
    _extension: string,
    _options?: ImageOptions,
  ): Promise<void> {
    return notBuiltYet()
  }

  /** Sends a picture that is on the server already. */
  sendImageByUrl(
    _url: string,
    _options?: { burnAfterRead?: boolean; caption?: string },
  ): Promise<void> {
    return notBuiltYet()
  }

  sendFileMessage(_path: string, _fileName: string, _burnAfterRead?: boolean): Promise<void> {
    return notBuiltYet()
  }

  sendVideoMessage(_path: string, _burnAfterRead?: boolean): Promise<void> {
    return notBuiltYet()
  }

  /** @param _duration milliseconds */
  sendVoiceMessage(_path: string, _duration: number, _burnAfterRead?: boolean): Promise<void> {
    return notBuiltYet()
  }

  /** Answers the text to show when it failed, else undefined. */
  sendLocationMessage(_location: LocationToSend): Promise<string | undefined> {
    return notBuiltYet()
  }

  addRedPacketMessage(_message: WalletMessage): void {
    notBuiltYet()
  }

  addTransferMessage(_message: WalletMessage): void {
    notBuiltYet()
  }

  editMessage(_id: string, _text: string): Promise<boolean> {
    return notBuiltYet()
  }

  /** Recalls the message for everybody. */
  revokeMessage(_id: string): Promise<boolean> {
    return notBuiltYet()
  }

  /** Deletes the message for this user: on this device, with `syncServer` on all. */
  deleteMessage(_id: string, _options?: { syncServer?: boolean }): Promise<void> {
    return notBuiltYet()
  }

  addReaction(_id: string, _emoji: string, _userName: string): Promise<boolean> {
    return notBuiltYet()
  }

  removeReaction(_id: string, _emoji: string): Promise<boolean> {
    return notBuiltYet()
  }

  forwardMessage(_id: string, _targetChatId: string): Promise<boolean> {
    return notBuiltYet()
  }

  /** Sends a picture or video from the viewer to another chat. */
  forwardPreviewMedia(_row: MessageItem, _targetChatId: string): Promise<ApiResponse> {
    return notBuiltYet()
  }

  /** Sends a failed message again. */
  resendMessage(_id: string): Promise<void> {
    return notBuiltYet()
  }
}
