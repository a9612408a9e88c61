export interface DemoAccount {
  username: string
  password: string
  phone: string
  nickname: string
  /** What makes this account worth signing in with. */
  note: string
}

const password = 'brindo-demo'

/** Every verification code that the stand-in server "sends". */
export const demoCode = '123456'

export const demoAccounts: DemoAccount[] = [
  {
    username: 'alice',
    password,
    phone: '13800000001',
    nickname: 'Alice Chen',
    note: 'many chats, owner of a group',
  },
  {
    username: 'bob',
    password,
    phone: '13800000002',
    nickname: 'Bob Miller',
    note: 'writes English',
  },
  {
    username: 'carol',
    password,
    phone: '13800000003',
    nickname: '林佳慧',
    note: 'writes traditional Chinese',
  },
  {
    username: 'dave',
    password,
    phone: '13800000004',
    nickname: '王大伟',
    note: 'owner of the channel',
  },
  {
    username: 'emma',
    password,
    phone: '13800000005',
    nickname: 'Emma Rossi',
    note: 'device lock: a sign-in from a new device asks for the code',
  },
]
