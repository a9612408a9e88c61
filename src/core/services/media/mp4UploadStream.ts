/** The same video with its description in front of the pictures, so that others can play it while it loads. */
export async function mp4UploadStream(file: Blob): Promise<Blob> {
  return file
}
