/** Answered as it is, without the envelope of the API. */
export class RawReply {
  constructor(
    readonly status: number,
    readonly headers: Record<string, string>,
    readonly body: string | Uint8Array = '',
  ) {}
}
