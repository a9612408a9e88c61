import { Notifier } from '@/core/container/Notifier'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import type { ChatItem } from '@/domain/chats/ChatItem'
import type { UploadService } from '@/domain/media/UploadService'
import { AvatarDraft } from '@/features/mediaPicker/AvatarDraft'

export interface NewConversation {
  readonly name: string
  /** Where the chosen picture lies on this device. */
  readonly photo?: string
  /** Stays true once the conversation is there: its page is about to take this one's place. */
  readonly isCreating: boolean
}

/** What is filled in for a group or channel, and the making of it. */
export abstract class NewConversationNotifier<
  State extends NewConversation,
> extends Notifier<State> {
  readonly avatar: AvatarDraft

  constructor(initial: State, uploads: Pick<UploadService, 'uploadAvatar'>) {
    super(initial)
    this.avatar = new AvatarDraft(uploads, (photo) => this.publish({ ...this.state, photo }))
  }

  edit(changes: Partial<State>): void {
    this.patch(changes)
  }

  override dispose(): void {
    super.dispose()
    this.avatar.dispose()
  }

  /** Answers nothing when it could not be made; the user has been told then. */
  protected async make(
    request: (avatar: string | undefined) => Promise<ChatItem | undefined>,
    failure: string,
  ): Promise<ChatItem | undefined> {
    if (this.state.isCreating) return undefined
    this.publish({ ...this.state, isCreating: true })
    const avatar = await this.avatar.upload()
    if (!this.mounted) return undefined
    const chat = await this.ask(() => request(avatar), failure)
    if (!this.mounted) return undefined
    if (!chat) this.publish({ ...this.state, isCreating: false })
    else if (this.state.photo && !avatar) AppSnackBar.warning(localized(withoutPicture))
    return chat
  }

  private async ask(
    request: () => Promise<ChatItem | undefined>,
    failure: string,
  ): Promise<ChatItem | undefined> {
    try {
      const chat = await request()
      if (!chat && this.mounted) AppSnackBar.show(failure)
      return chat
    } catch (error) {
      console.debug('[Create] Refused:', error)
      if (this.mounted) AppSnackBar.error(failure)
      return undefined
    }
  }
}

const withoutPicture = {
  zhCN: '已创建，但头像上传失败',
  zhTW: '已建立，但頭像上傳失敗',
  en: 'Created, but the picture could not be uploaded',
}
