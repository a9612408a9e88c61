import { useNotifier } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { ImageCompressUtil } from '@/core/utils/ImageCompressUtil'
import { momentWritingProvider } from '@/domain/moments/publishing/momentWritingProvider'
import { MOST_PHOTOS, type MomentComposeKind } from '@/domain/moments/publishing/WrittenMoment'
import { pickPhotos, pickVideo } from '@/features/mediaPicker/pickAlbumMedia'
import { readChosenMedia } from '@/features/mediaPicker/readChosenMedia'
import { hapticTick } from '@/platform/haptics'
import { type LocalFile, localFiles } from '@/platform/localFiles'
import { pickFiles } from '@/platform/pickFiles'
import { useComposing } from './Composing'

const LONGEST_SIDE = 1920
const QUALITY = 0.85

/** Puts photos or a video of this device into the moment. */
export function useAddMedia() {
  const { kind } = useComposing()
  const writing = useNotifier(momentWritingProvider(kind))
  const room = () => MOST_PHOTOS - writing.state.written.media.length

  const add = async (choose: () => Promise<readonly LocalFile[]>, prepare = asItIs) => {
    // How much room is left is not known yet.
    if (writing.state.isAdding) return
    if (room() === 0) return AppSnackBar.show(localized(full))
    const files = await choose()
    if (files.length === 0) return
    const paths = usablePaths(files, kind, prepare)
    await writing.addWhenReady(paths)
    if ((await paths).length > 0) hapticTick('medium')
  }
  return {
    pickPhotos: () => void add(() => pickPhotos(room())),
    takePhoto: () => void add(takePhoto, asSmallPhoto),
    pickVideo: () => void add(pickVideo),
  }
}

const takePhoto = () => pickFiles({ accept: 'image/*', camera: 'environment' })

/** What a camera gives is far larger than any screen. */
const asSmallPhoto = (photo: LocalFile) =>
  ImageCompressUtil.limitSides(photo, LONGEST_SIDE, QUALITY)
const asItIs = async (file: LocalFile) => file

async function usablePaths(
  files: readonly LocalFile[],
  kind: MomentComposeKind,
  prepare: (file: LocalFile) => Promise<LocalFile>,
): Promise<readonly string[]> {
  const paths: string[] = []
  for (const file of files) {
    const path = await usablePath(await prepare(file), kind === 'video')
    if (path) paths.push(path)
  }
  return paths
}

/** The system's dialogs also hand out what was not asked for. */
async function usablePath(file: LocalFile, isVideo: boolean): Promise<string | undefined> {
  const media = await readChosenMedia(file)
  if (media && (media.kind === 'video') === isVideo) return media.file.path
  if (media) AppSnackBar.warning(localized(isVideo ? onlyVideos : onlyPhotos))
  void localFiles.remove(file.path)
  return undefined
}

const full = {
  zhCN: '最多只能添加9张图片',
  zhTW: '最多只能新增 9 張圖片',
  en: 'You can add up to 9 images',
}
const onlyPhotos = {
  zhCN: '这里只能添加图片',
  zhTW: '這裡只能新增圖片',
  en: 'Only photos fit here',
}
const onlyVideos = {
  zhCN: '这里只能添加视频',
  zhTW: '這裡只能新增影片',
  en: 'Only a video fits here',
}
