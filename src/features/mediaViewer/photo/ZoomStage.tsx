import { type ReactNode, useRef, useState } from 'react'
import { useClose } from '@/shared/router/page'
import type { Pinch } from '@/shared/widgets/media/followPinch'
import { ZoomArea } from '@/shared/widgets/media/ZoomArea'
import { PullStage } from '../stage/PullStage'
import { ZoomButtons } from './ZoomButtons'

interface Props {
  /** Width by height of what is seen; undefined while nobody knows. */
  ratio: number | undefined
  onStep?: (direction: -1 | 1) => void
  onHold?: () => void
  children: ReactNode
}

const MAX_SCALE = 32
/** Width by height. */
const TALL = 0.75
/** The second tap of a hasty hand must not close what the first one has opened; milliseconds. */
const TAPS_COUNT_AFTER_MS = 600

/** One picture on black: fingers enlarge it, pull it away or turn to the next one, and a tap closes it. */
export function ZoomStage({ ratio, onStep, onHold, children }: Props) {
  const close = useClose()
  const zoom = useRef<Pick<Pinch, 'zoomBy'>>(null)
  const scale = useRef(1)
  const [openedAt] = useState(() => performance.now())
  const isTall = ratio !== undefined && ratio < TALL
  return (
    <>
      <PullStage
        canSwipe={() => scale.current === 1}
        // A long screenshot is narrower than its place: it is read, not thrown about.
        canPull={(stage) => !isTall || ratio >= stage.clientWidth / stage.clientHeight}
        onStep={onStep}
        onHold={onHold}
      >
        <ZoomArea
          ref={zoom}
          maxScale={MAX_SCALE}
          ratio={ratio}
          onScale={(next) => {
            scale.current = next
          }}
          onTap={(timeStamp) => timeStamp - openedAt > TAPS_COUNT_AFTER_MS && close()}
        >
          {children}
        </ZoomArea>
      </PullStage>
      {isTall && <ZoomButtons onZoom={(by) => zoom.current?.zoomBy(by)} />}
    </>
  )
}
