import { type RefObject, useCallback, useEffect, useEffectEvent, useRef, useState } from 'react'
import { useContainer, useNotifier, useWatch } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { delay } from '@/core/utils/delay'
import { pickPicture } from '@/features/mediaPicker/pickMedia'
import { lifecycle } from '@/platform/lifecycle'
import { localFiles } from '@/platform/localFiles'
import { QrReader } from '@/platform/scanning/QrReader'
import { useClose, useIsOnTop, useTopCheck } from '@/shared/router/page'
import { actOnCode } from './actOnCode'
import { scannerProvider } from './ScannerNotifier'
import { scannerTexts } from './scannerTexts'

/** Ten tries a second cost little. */
const PAUSE_MS = 100
/** The same code is still before the camera when its message or sheet has just gone. */
const REPEATS_AFTER_MS = 2_000

/** Reads the camera's picture until a code has led somewhere. Nothing else is read meanwhile. */
export function useScanning(video: RefObject<HTMLVideoElement | null>) {
  const container = useContainer()
  const scanner = useNotifier(scannerProvider)
  const { stream } = useWatch(scannerProvider)
  const close = useClose()
  const isOnTop = useTopCheck()
  const last = useRef({ text: '', at: 0 })
  const [isBusy, setBusy] = useState(false)
  const [reader] = useState(() => new QrReader())
  useEffect(() => () => reader.dispose(), [reader])
  const [isChoosing, setChoosing] = useState(false)
  useCamera(!isChoosing)

  const act = useCallback(
    async (find: () => Promise<string | undefined>) => {
      setBusy(true)
      try {
        const text = (await find())?.trim()
        if (text && isOnTop() && (await actOnCode(container, text))) return close()
      } catch (error) {
        console.debug('[Scanner] Failed:', error)
        AppSnackBar.show(localized(scannerTexts.failed))
      }
      setBusy(false)
    },
    [container, close, isOnTop],
  )
  const found = useEffectEvent((text: string) => {
    if (!isBusy) void act(async () => text)
  })
  useEffect(() => {
    if (!stream) return
    let isOver = false
    last.current.at = performance.now()
    const look = async () => {
      while (!isOver) {
        await delay(PAUSE_MS)
        const picture = video.current
        if (isOver || !picture?.videoWidth) continue
        // It has no picture in the moment in which it stops.
        const text = (await reader.read(picture).catch(() => ''))?.trim()
        if (isOver || !text) continue
        const now = performance.now()
        if (text === last.current.text && now - last.current.at < REPEATS_AFTER_MS) continue
        last.current = { text, at: now }
        found(text)
      }
    }
    void look()
    return () => {
      isOver = true
    }
  }, [stream, reader, video])

  const scanPicture = async () => {
    setChoosing(true)
    await act(() => readChosen(reader))
    setChoosing(false)
  }
  return { isBusy, scanPicture, retry: () => void scanner.start() }
}

/** On only while somebody sees its picture. */
function useCamera(isWanted: boolean): void {
  const scanner = useNotifier(scannerProvider)
  const isOnTop = useIsOnTop()
  useEffect(() => {
    if (!isWanted || !isOnTop) return
    const follow = () => (lifecycle.state === 'resumed' ? void scanner.start() : scanner.stop())
    follow()
    const unfollow = lifecycle.listen(follow)
    return () => {
      unfollow()
      scanner.stop()
    }
  }, [scanner, isWanted, isOnTop])
}

async function readChosen(reader: QrReader): Promise<string | undefined> {
  const file = await pickPicture()
  if (!file) return undefined
  const text = await reader.read(await file.blob())
  void localFiles.remove(file.path)
  if (!text) AppSnackBar.show(localized(scannerTexts.unknown))
  return text
}
