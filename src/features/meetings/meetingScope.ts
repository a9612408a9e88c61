import { createContext, useContext } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import type { OpenMeeting } from '@/domain/meetings/OpenMeeting'
import type { OpenMeetingState } from '@/domain/meetings/OpenMeetingState'
import { openMeetingProvider } from '@/domain/meetings/openMeetingProvider'

const MeetingId = createContext('')

/** Gives the views of a page their meeting. */
export const MeetingScope = MeetingId.Provider

export function useMeeting(): OpenMeeting {
  return useNotifier(openMeetingProvider(useContext(MeetingId)))
}

/** The view is drawn again only when what it selects changes. */
export function useMeetingState<Selected>(select: (state: OpenMeetingState) => Selected): Selected {
  return useWatch(openMeetingProvider(useContext(MeetingId)), select)
}
