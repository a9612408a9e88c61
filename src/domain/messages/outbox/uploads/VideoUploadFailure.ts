import { BadAnswer } from '../BadAnswer'

/** The server did not take a video. */
export class VideoUploadFailure extends BadAnswer {
  override readonly name = 'VideoUploadFailure'
}
