import { nativeChannel } from '@/platform/nativeChannel'
import { WindowService } from '@/shared/router/WindowService'

const desktopWindow = nativeChannel('com.muv/window')

/** A desktop shell closes its window only when this answers false. */
export const answerWindowClose = () =>
  desktopWindow.listen('closing', () => WindowService.instance.closePreview())
