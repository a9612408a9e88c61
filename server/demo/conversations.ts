/** Who says it, what, and how many minutes after the line before (2 when left out). */
type Line = [who: string, what: string | Attachment, gapMinutes?: number]

export type Attachment =
  | { photo: number; text?: string }
  | { gif: 'dancing hills' }
  | { video: 'sunset' }
  | { voiceSeconds: number }
  | { fileName: string; fileText: string }
  | { place: string; address: string; latitude: number; longitude: number }
  | { contact: string }

export interface Conversation {
  members: string[]
  type?: 'group' | 'channel'
  name?: string
  description?: string
  lines: Line[]
  /** How long ago the last line was written. */
  endedMinutesAgo: number
  pinnedBy?: string[]
  mutedBy?: string[]
  /** Lines at the end that each of these has not read. */
  unread?: Record<string, number>
  announcement?: string
  /** The line that is pinned in the chat, counted from 0. */
  pinnedLine?: number
}

const hour = 60
const day = 24 * hour

export const conversations: Conversation[] = [
  {
    members: ['alice', 'bob'],
    pinnedBy: ['alice'],
    endedMinutesAgo: 4,
    unread: { alice: 2 },
    lines: [
      ['bob', 'Hey, is your shelf still standing?'],
      ['alice', 'It is! It even holds the big atlas now.'],
      ['bob', 'Told you. Oak forgives everything.'],
      ['alice', 'My landlord does not, there are eleven holes in the wall 😅'],
      ['bob', 'Eleven? I only drilled four.', 1],
      ['alice', 'The other seven were my own attempts before you came.'],
      ['bob', 'I will bring some filler on Saturday.', 5],
      ['alice', 'You are the best. I will cook.', 1],
      ['alice', 'Are you free on Saturday evening, by the way? Not only for the wall.', day],
      ['bob', 'After six, yes. Why?', 12],
      ['alice', 'Dave wants to walk up to the ridge for the sunset.'],
      ['bob', 'The long way or the sensible way?'],
      ['alice', 'With Dave? What do you think.', 1],
      ['bob', 'I will pack two headlamps then.'],
      ['alice', 'Bring three. Carol always forgets hers.', 3],
      ['bob', 'Found this one from last year', 6 * hour],
      ['bob', { photo: 0 }, 1],
      ['alice', 'Oh, that light! Was that the day it hailed?', 9],
      ['bob', 'Twenty minutes after this picture. My ears still hurt.'],
      ['alice', 'I had forgotten about the hail. I only remember the soup.'],
      ['bob', 'Nobody forgets the soup.', 1],
      ['alice', { photo: 3 }, 6],
      ['alice', { photo: 4, text: 'And the whole ridge from the hut' }, 1],
      ['bob', { video: 'sunset' }, 3],
      ['bob', 'The hills when you walk behind Dave:', 2],
      ['bob', { gif: 'dancing hills' }, 1],
      ['alice', 'The hut opens at ten, I called them', day - 3 * hour],
      [
        'alice',
        {
          place: 'North ridge hut',
          address: 'End of Mill Lane',
          latitude: 47.42,
          longitude: 10.98,
        },
        1,
      ],
      ['bob', 'Perfect. Train at 8:12 or 8:42?', 20],
      ['alice', '8:12. We want seats on the left side, with the view.'],
      ['bob', 'You and your left side.'],
      ['alice', 'I am right about the left side.', 1],
      ['bob', 'That sentence hurts.'],
      ['bob', 'Platform changed, by the way, they build on 3 this week', 3 * hour],
      ['alice', 'Good to know, thanks!', 14],
      ['alice', 'Do you still have my blue thermos?', hour],
      ['bob', 'Washed and ready. It smelled like 2019.', 8],
      ['alice', 'I do not want to know.'],
      ['bob', 'Weather says clear until nine 🌤️', 40],
      ['bob', 'Shall we meet at the station at eight? I can get the coffee.', 1],
    ],
  },
  {
    members: ['alice', 'carol'],
    endedMinutesAgo: 47,
    unread: { alice: 1 },
    lines: [
      ['carol', '妳上次說的那家麵店叫什麼名字？'],
      ['alice', '巷口那家，沒有招牌，老闆戴紅帽子'],
      ['carol', '沒有招牌我怎麼找啦 😂'],
      ['alice', '跟著排隊的人就對了', 1],
      ['carol', '好，我下課過去看看', 4],
      ['carol', '找到了！紅油抄手太好吃了', 3 * hour],
      ['alice', '就說吧'],
      ['carol', '我拍了照，可是吃完才想到要拍，只剩碗', 1],
      ['alice', '哈哈哈哈 very you'],
      ['carol', '星期六我可能會晚一點到，學生家長臨時改時間', day],
      ['alice', '沒關係，我們在車站等妳。頭燈記得帶喔', 10],
      ['carol', '這次真的會帶，我已經放在門口了'],
    ],
  },
  {
    members: ['alice', 'dave'],
    endedMinutesAgo: 3 * hour,
    lines: [
      ['dave', '在吗？明天评审的材料你看了没有'],
      ['alice', '看了前半部分，第三页的数字好像是上个季度的', 6],
      ['dave', '还真是，我改一下'],
      [
        'dave',
        {
          fileName: '评审材料-修订.txt',
          fileText: '第三页：本季度活跃用户 48,200，环比增长 6%。\n',
        },
        25,
      ],
      ['alice', '收到，这版没问题了', 11],
      ['dave', '辛苦！周六爬山你带相机吗'],
      ['alice', '带，不过重的镜头你背'],
      ['dave', '……', 1],
      ['dave', '行吧', 1],
      ['dave', { voiceSeconds: 4 }, 2 * hour],
      ['alice', '哈哈哈我听到你家猫了', 5],
    ],
  },
  {
    members: ['alice', 'emma'],
    endedMinutesAgo: 2 * day,
    lines: [
      ['emma', 'Ciao! I found your scarf, it was behind the sofa the whole time.'],
      ['alice', 'No way. I accused three people of stealing it.'],
      ['emma', 'Four. You also accused me.', 1],
      ['alice', 'I would like to apologise to all four of you.'],
      ['emma', { contact: 'bob' }, 30],
      ['emma', 'Is this the Bob who builds shelves? My kitchen needs help.', 1],
      ['alice', 'That is him. Tell him that I sent you, then he brings his own drill.', 15],
    ],
  },
  {
    members: ['alice', 'bob', 'carol', 'dave', 'emma'],
    type: 'group',
    name: '周末爬山 🏔️',
    description: 'Every other Saturday, whatever the weather',
    endedMinutesAgo: 18,
    unread: { alice: 3, emma: 6, carol: 2 },
    announcement: '周六早上 8:00 火车站集合，请带头灯、雨衣和一升水。Headlamps, please!',
    pinnedLine: 2,
    lines: [
      ['dave', '这周六天气不错，走北边的山脊怎么样？'],
      ['alice', '我可以！'],
      ['dave', '路线：火车站 → 磨坊小路 → 北脊小屋，全程 14 公里，爬升 780 米', 4],
      ['bob', '780 metres up. And then down again?', 3],
      ['dave', 'That is how mountains work, Bob.', 1],
      ['carol', '我會帶鳳梨酥 🍍', 20],
      ['emma', 'Then I am coming.', 1],
      ['alice', { photo: 1, text: '上次的日落' }, 2 * hour],
      ['carol', '好美！！這張可以給我當桌布嗎', 7],
      ['alice', '当然，原图在我电脑上，晚点发你'],
      ['bob', 'Who has the big rope from last time?', 5 * hour],
      ['emma', 'My cat has it.', 6],
      ['dave', '……那就不带绳子了，反正用不上', 2],
      ['bob', 'RIP rope'],
      ['carol', '我晚十分鐘到，你們先買票', hour],
      ['dave', '好，我先买五张团体票，到时候再算', 9],
      ['emma', 'Grazie Dave!', 3],
    ],
  },
  {
    members: ['emma', 'alice', 'bob', 'carol'],
    type: 'group',
    name: 'Book club: one chapter at a time',
    endedMinutesAgo: 6 * hour,
    mutedBy: ['alice'],
    unread: { alice: 8, bob: 3 },
    lines: [
      ['emma', 'So. Who has read chapter seven?'],
      ['bob', 'I have read the first and the last sentence.', 9],
      ['emma', 'That is two sentences more than last time.'],
      ['carol', '我讀完了，可是我不喜歡那個叔叔', 30],
      ['emma', 'Nobody likes the uncle, that is the point of the uncle!', 4],
      ['alice', 'I think that he took the letter.', 15],
      ['emma', 'ALICE. Spoilers.', 1],
      ['bob', 'There is a letter?', 2],
      ['emma', 'Bob, please read the book.', 1],
      ['carol', '哈哈哈哈哈', 3],
      [
        'emma',
        'Thursday, my place, seven o’clock. There will be cake for those who finished the chapter.',
        hour,
      ],
      ['bob', 'How big is the cake?', 12],
      ['emma', 'As big as your chapter.', 2],
    ],
  },
  {
    members: ['dave', 'alice', 'bob', 'carol', 'emma'],
    type: 'channel',
    name: 'Brindo 产品动态',
    description: '新功能、更新和小技巧',
    endedMinutesAgo: day + 2 * hour,
    unread: { bob: 1 },
    lines: [
      ['dave', '大家好，这里会发布每次更新的内容。'],
      ['dave', '本周更新：会话列表可以置顶了，长按一个会话试试。', 3 * day],
      ['dave', { photo: 2, text: '新的聊天背景，在设置里可以换。' }, 2 * day],
    ],
  },
  {
    members: ['bob', 'carol'],
    endedMinutesAgo: 5 * hour,
    unread: { bob: 1 },
    lines: [
      ['bob', 'Hi Carol, do you still need help with the piano bench?'],
      ['carol', 'Yes please! It sings louder than my students.', 14],
      ['bob', 'I can come by on Tuesday. Is it the left leg again?', 3],
      ['carol', 'Left leg, as always 🙈', 30],
    ],
  },
  {
    members: ['carol', 'dave'],
    endedMinutesAgo: 9 * hour,
    lines: [
      ['dave', '佳慧，台北那边最近热吗？下个月想去玩几天'],
      ['carol', '超熱，記得帶傘，遮太陽也遮雨', 8],
      ['dave', '好的！有什么推荐的住处吗'],
      ['carol', '住捷運站附近就好，我傳幾家給你', 5],
      ['dave', '太感谢了，请你吃饭'],
    ],
  },
  {
    members: ['emma', 'bob'],
    endedMinutesAgo: 22 * hour,
    unread: { emma: 1 },
    lines: [
      ['emma', 'Hello Bob, Alice says that you build kitchens.'],
      ['bob', 'Alice exaggerates, I build shelves. What is wrong with your kitchen?', 25],
      ['emma', 'It has no shelves.', 1],
      ['bob', 'Then I am your man.', 2],
    ],
  },
]
