import { PacedNotifier } from '@/core/container/PacedNotifier'
import { FreshRuns } from '@/core/utils/FreshRuns'
import { isWithin } from '@/core/utils/isWithin'
import type { Fields } from '@/core/utils/json'
import { path } from '@/core/utils/path'
import { Retries } from '@/core/utils/Retries'
import type { ApiClient } from '@/domain/api/ApiClient'
import { ApiConfig } from '@/domain/api/ApiConfig'
import { AvatarCacheManager } from '@/domain/avatar/AvatarCacheManager'
import type { Presences } from '@/domain/presence/UserPresenceNotifier'
import type { WebSocketService } from '@/domain/socket/WebSocketService'
import { ContactCache } from './ContactCache'
import type { ContactItem } from './ContactItem'
import type { ContactLoading } from './contactLoadingProvider'
import { fetchContacts } from './fetchContacts'
import { keepSameContacts } from './keepSameContacts'
import { mergeContactPresence } from './mergeContactPresence'

/** Loads that come closer together count once. */
const PAUSE_MS = 500
const FRESH_MS = 30_000

interface Parts {
  /** The uuid of the signed-in user. */
  readonly account: string
  readonly api: Pick<ApiClient, 'get' | 'put' | 'delete'>
  readonly socket: Pick<WebSocketService, 'on'>
  /** Told of every new list, to follow who of them is online. */
  readonly follow: (contacts: readonly ContactItem[]) => void
  /** Told how each load goes. */
  readonly report: (loading: ContactLoading) => void
}

type Change = (contacts: readonly ContactItem[]) => readonly ContactItem[]

/** The signed-in user's contacts, in the server's order. */
export class ContactListNotifier extends PacedNotifier<readonly ContactItem[]> {
  private presences: Presences = new Map()
  private isInitialized = false
  private loadStartedAt = Number.NEGATIVE_INFINITY
  private readonly loads = new FreshRuns(() => this.load())
  private readonly retries = new Retries()
  /** What has happened since the running load began: its answer may not know of it. */
  private readonly changes: Change[] = []
  /** The list as the device remembers it. */
  private cached: readonly ContactItem[] | undefined
  private readonly unfollow: readonly (() => void)[]

  constructor(private readonly parts: Parts) {
    super([])
    this.unfollow = [
      parts.socket.on('user_profile', (event) => this.paced(() => this.profileChanged(event))),
      parts.socket.on('friend_requests_changed', (event) => {
        if (event.isTrue('accepted')) void this.refresh()
      }),
      parts.socket.on('connected', () => this.catchUp()),
    ]
  }

  /** Loads the list unless it is there. */
  async initialize(): Promise<void> {
    if (!this.isInitialized) await this.refresh()
  }

  /** Never fails; the list stays as it is when the server cannot be asked. */
  async loadFromServer({ force = false } = {}): Promise<void> {
    const isFresh = this.isInitialized && this.state.length > 0 && !this.shouldRefresh
    if (force || !(isFresh || isWithin(PAUSE_MS, this.loadStartedAt))) await this.start()
  }

  refresh(): Promise<void> {
    return this.loadFromServer({ force: true })
  }

  /** Brings the list up to date; nothing is drawn anew when it has not changed. */
  async silentRefresh(): Promise<void> {
    if (!isWithin(PAUSE_MS, this.loadStartedAt)) await this.start()
  }

  get shouldRefresh(): boolean {
    return !isWithin(FRESH_MS, this.loadStartedAt)
  }

  applyPresenceSnapshot(presences: Presences): void {
    this.presences = presences
    void this.paced(() => this.publish(mergeContactPresence(this.state, presences)))
  }

  async removeContact(userId: string): Promise<boolean> {
    const { code } = await this.parts.api.delete(path`/contact/${userId}`)
    if (code !== 0) return false
    this.change((contacts) => contacts.filter((contact) => !isPerson(contact, userId)))
    await this.remember(this.state)
    return true
  }

  /** An empty remark gives the contact its own name back. */
  async updateRemark(userId: string, text: string): Promise<boolean> {
    const remark = text.trim()
    const { code } = await this.parts.api.put(path`/contact/${userId}/remark`, { remark })
    if (code !== 0) return false
    this.changePerson(userId, (contact) =>
      contact.copyWith({ remark, name: remark || nameWithoutRemark(contact) }),
    )
    await this.refresh()
    return true
  }

  reset(): void {
    this.isInitialized = false
    this.publish([])
  }

  override dispose(): void {
    super.dispose()
    for (const stop of this.unfollow) stop()
    this.retries.end()
  }

  /** Nothing was heard of without a connection, and what was asked for then has failed. */
  private catchUp(): void {
    if (this.loadStartedAt > Number.NEGATIVE_INFINITY) void this.silentRefresh()
  }

  private start(): Promise<void> {
    this.loadStartedAt = Date.now()
    return this.loads.run()
  }

  private async load(): Promise<void> {
    const { api, report } = this.parts
    this.changes.length = 0
    report('loading')
    if (this.state.length === 0) await this.showCached()
    try {
      const contacts = await fetchContacts(api)
      if (!this.mounted) return
      this.retries.end()
      this.show(
        this.changes.reduce<readonly ContactItem[]>((list, change) => change(list), contacts),
      )
      report('loaded')
      await this.remember(this.state)
    } catch (error) {
      console.debug('[Contact] Load from server failed:', error)
      if (!this.mounted) return
      report('failed')
      // An empty list offers to try again; a full one does not show that somebody is missing.
      if (this.state.length > 0) this.retries.later(() => void this.start())
      return
    }
    if (this.mounted)
      AvatarCacheManager.prefetchUrls(this.state.flatMap(({ avatar }) => avatar || []))
  }

  private async showCached(): Promise<void> {
    const contacts = await ContactCache.load(this.parts.account)
    if (this.mounted && contacts.length > 0) this.show(contacts)
  }

  private async remember(contacts: readonly ContactItem[]): Promise<void> {
    if (contacts === this.cached) return
    const isStored = await ContactCache.replace(this.parts.account, contacts)
    if (isStored) this.cached = contacts
  }

  private show(contacts: readonly ContactItem[]): void {
    this.isInitialized = true
    const shown = keepSameContacts(mergeContactPresence(contacts, this.presences), this.state)
    if (shown === this.state) return
    this.publish(shown)
    this.parts.follow(shown)
  }

  private profileChanged(event: Fields): void {
    const userId = event.anyText('user_id')
    if (!userId) return
    const nickname = event.anyText('nickname') ?? event.anyText('name')
    const avatar = event.text('avatar')
    this.changePerson(userId, (contact) =>
      contact.copyWith({
        nickname,
        name: contact.remark ? undefined : nickname || undefined,
        username: event.anyText('username'),
        avatar: avatar && ApiConfig.getMediaUrl(avatar),
        bio: event.anyText('bio'),
        nicknameColor: event.anyText('nickname_color'),
        emojiAvatar: event.anyText('emoji_avatar'),
        premiumType: event.anyText('premium_type'),
      }),
    )
  }

  private changePerson(userId: string, edit: (contact: ContactItem) => ContactItem): void {
    const editOne = (contact: ContactItem) => (isPerson(contact, userId) ? edit(contact) : contact)
    this.change((contacts) =>
      contacts.some((contact) => isPerson(contact, userId)) ? contacts.map(editOne) : contacts,
    )
  }

  private change(change: Change): void {
    if (this.loads.isRunning) this.changes.push(change)
    this.publish(change(this.state))
  }
}

const isPerson = ({ id, uuid }: ContactItem, userId: string) => id === userId || uuid === userId

function nameWithoutRemark({ nickname, remark, username, name }: ContactItem): string {
  return nickname || (remark && username) || name
}
