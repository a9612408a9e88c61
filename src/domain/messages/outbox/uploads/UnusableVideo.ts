/** The video is gone, empty or of a kind that nobody can play: another one has to be chosen. */
export class UnusableVideo extends Error {
  override readonly name = 'UnusableVideo'
}
