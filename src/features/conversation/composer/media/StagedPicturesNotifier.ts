import { Notifier } from '@/core/container/Notifier'
import { messageFiles } from '@/domain/storage/messageFiles'
import type { ChosenMedia } from '@/features/mediaPicker/readMedia'

/** Pictures that wait above the field until the user sends them. Their files go with them. */
export class StagedPicturesNotifier extends Notifier<readonly ChosenMedia[]> {
  private letGo: (() => void) | undefined

  /** @param keep called when there are pictures; its result when there are none any more */
  constructor(private readonly keep: () => () => void) {
    super([])
  }

  override publish(pictures: readonly ChosenMedia[]): void {
    super.publish(pictures)
    if (pictures.length > 0) {
      this.letGo ??= this.keep()
    } else {
      this.letGo?.()
      this.letGo = undefined
    }
  }

  add(picture: ChosenMedia): void {
    // Nobody else would know of the file once the client has been closed.
    void messageFiles.spare([picture.file.path])
    this.publish([...this.state, picture])
  }

  remove(picture: ChosenMedia): void {
    this.publish(this.state.filter((other) => other !== picture))
    void messageFiles.remove([picture.file.path])
  }

  /** Puts what was made of a picture in its place; one that the user has removed meanwhile stays away. */
  replace(picture: ChosenMedia, next: ChosenMedia): void {
    const isThere = this.state.includes(picture)
    this.publish(this.state.map((other) => (other === picture ? next : other)))
    void messageFiles.spare([next.file.path])
    void messageFiles.remove([(isThere ? picture : next).file.path])
  }

  clear(): void {
    const paths = this.state.map(({ file }) => file.path)
    this.publish([])
    void messageFiles.remove(paths)
  }

  /** Hands them out, with their files, to be sent. */
  take(): readonly ChosenMedia[] {
    const pictures = this.state
    this.publish([])
    return pictures
  }

  override dispose(): void {
    this.clear()
    super.dispose()
  }
}
