import { isObject, type JsonObject } from './json'

/** An event's fields: the server puts them beside `type` or into `data`; those in `data` count first. */
export function framePayload(frame: JsonObject): JsonObject {
  return isObject(frame.data) ? { ...frame, ...frame.data } : frame
}
