import { useNotifier } from '@/core/container/react'
import { callServiceProvider } from '@/domain/calls/callServiceProvider'
import { type HapticTick, hapticTick } from '@/platform/haptics'

/** What the buttons of a call do. */
export function useCallActions() {
  const calls = useNotifier(callServiceProvider)
  const action = (tick: HapticTick, act: () => unknown) => () => {
    hapticTick(tick)
    void act()
  }
  return {
    toggleMute: action('selection', () => calls.toggleMute()),
    toggleSpeaker: action('selection', () => calls.toggleSpeaker()),
    toggleVideo: action('selection', () => calls.toggleVideo()),
    switchCamera: action('selection', () => calls.switchCamera()),
    hangUp: action('medium', () =>
      calls.state.state === 'outgoing' ? calls.cancelCall() : calls.endCall(),
    ),
  }
}
