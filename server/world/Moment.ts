export interface Moment {
  id: number
  userId: string
  content: string
  /** 1 text, 2 pictures, 3 video. */
  contentType: 1 | 2 | 3
  mediaUrls: string[]
  videoThumbnail?: string | undefined
  topics: string[]
  /** 1 everybody, 2 contacts, 3 chosen contacts, 4 nobody else. */
  visibility: 1 | 2 | 3 | 4
  /** 0 while it waits for a review. */
  status: 0 | 1
  createdAt: Date
}
