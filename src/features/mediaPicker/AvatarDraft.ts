import type { UploadService } from '@/domain/media/UploadService'
import { type LocalFile, localFiles } from '@/platform/localFiles'
import { chooseAvatar } from './chooseAvatar'
import { pickAvatarPhoto } from './pickAvatarPhoto'

/** Pixels; an avatar is never drawn larger. */
const MAX_DIMENSION = 800

/** The picture for what is still being made: it stays on this device until there is a use for it. */
export class AvatarDraft {
  private photo: LocalFile | undefined
  private address: string | undefined
  private isDisposed = false

  /** @param changed gets the path of the picture that is shown from now on */
  constructor(
    private readonly uploads: Pick<UploadService, 'uploadAvatar'>,
    private readonly changed: (path: string) => void,
  ) {}

  /** Lets the user choose a photo and cut it to a square; what was there stays when they cancel. */
  async pick(title: string): Promise<void> {
    const pick = () => pickAvatarPhoto(MAX_DIMENSION)
    const cropped = await chooseAvatar(pick, title, () => !this.isDisposed)
    if (!cropped) return
    this.forget()
    this.photo = cropped
    if (this.isDisposed) this.forget()
    else this.changed(cropped.path)
  }

  /** Where the server keeps the picture; undefined without one, or when it could not be sent. */
  async upload(): Promise<string | undefined> {
    if (this.photo) this.address ??= (await this.uploads.uploadAvatar(this.photo)).data
    return this.address
  }

  dispose(): void {
    this.isDisposed = true
    this.forget()
  }

  private forget(): void {
    if (this.photo) void localFiles.remove(this.photo.path)
    this.photo = undefined
    this.address = undefined
  }
}
