import type { User } from '../world/Users'
import type { Look } from './drawPortrait'

export interface DemoAccount {
  username: string
  password: string
  phone: string
  nickname: string
  /** What makes this account worth signing in with. */
  note: string
  look: Look
  profile?: Partial<User>
}

const password = 'brindo-demo'

export const demoAccounts: DemoAccount[] = [
  {
    username: 'alice',
    password,
    phone: '13800000001',
    nickname: 'Alice Chen',
    note: 'the fullest inbox, and a group of her own',
    look: {
      background: [94, 129, 172],
      skin: [242, 205, 178],
      hair: [52, 38, 33],
      shirt: [214, 106, 90],
      hasLongHair: true,
    },
    profile: { bio: 'Maps, mountains, too much coffee.', emojiAvatar: '😊' },
  },
  {
    username: 'bob',
    password,
    phone: '13800000002',
    nickname: 'Bob Miller',
    note: 'chats with Alice, in English',
    look: {
      background: [163, 190, 140],
      skin: [232, 190, 160],
      hair: [140, 92, 52],
      shirt: [59, 84, 120],
    },
    profile: { bio: 'Carpenter. Reads on trains.' },
  },
  {
    username: 'carol',
    password,
    phone: '13800000003',
    nickname: '林佳慧',
    note: 'writes traditional Chinese',
    look: {
      background: [208, 135, 112],
      skin: [245, 214, 190],
      hair: [28, 26, 30],
      shirt: [240, 220, 130],
      hasLongHair: true,
    },
    profile: { bio: '在台北教鋼琴 🎹', premiumType: 'yearly', nicknameColor: 'bg:1,name:3' },
  },
  {
    username: 'dave',
    password,
    phone: '13800000004',
    nickname: '王大伟',
    note: 'writes in the channel',
    look: {
      background: [143, 188, 187],
      skin: [228, 186, 150],
      hair: [20, 20, 24],
      shirt: [235, 235, 238],
    },
    profile: { bio: '产品经理，周末爬山' },
  },
  {
    username: 'emma',
    password,
    phone: '13800000005',
    nickname: 'Emma Rossi',
    note: 'device lock: a new device needs the code',
    look: {
      background: [180, 142, 173],
      skin: [250, 222, 200],
      hair: [178, 74, 40],
      shirt: [70, 110, 96],
      hasLongHair: true,
    },
    profile: { hasDeviceLock: true },
  },
]
