/** What can be done with a conversation from its row. */
export type SwipeAction = 'pin' | 'mute' | 'read' | 'delete'
