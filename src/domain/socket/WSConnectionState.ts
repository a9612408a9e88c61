/** `reconnecting`: an earlier connection or attempt of this session is being made good. */
export type WSConnectionState = 'disconnected' | 'connecting' | 'connected' | 'reconnecting'
