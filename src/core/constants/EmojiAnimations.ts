/** The groups of the emoji picker, in their order. */
export const emojiCategories = {
  faces: { label: '笑脸', icon: '😂' },
  animals: { label: '动物', icon: '🐱' },
  nature: { label: '自然', icon: '🌈' },
  food: { label: '美食', icon: '☕' },
  activities: { label: '活动', icon: '⚽' },
  gestures: { label: '手势', icon: '👍' },
  symbols: { label: '爱心', icon: '❤️' },
} as const

export type EmojiCategory = keyof typeof emojiCategories

/** An emoji that can be drawn moving. */
export interface AnimatedEmoji {
  readonly emoji: string
  readonly name: string
  readonly fileName: string
  readonly category: EmojiCategory
}

/** Emoji, file and name, in the order of the picker. */
const rows: Record<EmojiCategory, readonly (readonly [string, string, string])[]> = {
  faces: [
    ['😂', 'joy.json', '笑哭'],
    ['😆', 'laughing.json', '大笑'],
    ['😊', 'smiling.json', '微笑'],
    ['😉', 'wink.json', '眨眼'],
    ['😍', 'heart_eyes.json', '花痴'],
    ['🥰', 'blush.json', '脸红'],
    ['😋', 'yum.json', '好吃'],
    ['😌', 'relieved.json', '放松'],
    ['🤩', 'star_eyes.json', '星星眼'],
    ['😏', 'smirk.json', '得意'],
    ['😒', 'unamused.json', '不高兴'],
    ['😓', 'sweat.json', '冷汗'],
    ['😔', 'pensive.json', '沉思'],
    ['😕', 'confused.json', '困惑'],
    ['😖', 'confounded.json', '纠结'],
    ['😗', 'kissing.json', '亲亲'],
    ['😘', 'kiss.json', '飞吻'],
    ['😚', 'kissing_closed.json', '羞涩亲'],
    ['😛', 'stuck_out.json', '吐舌'],
    ['😜', 'wink_tongue.json', '调皮'],
    ['😞', 'disappointed.json', '失望'],
    ['😟', 'worried.json', '担心'],
    ['😮', 'surprised.json', '惊讶'],
    ['😢', 'crying.json', '难过'],
    ['😤', 'triumph.json', '哼'],
    ['😦', 'frowning.json', '皱眉'],
    ['😧', 'anguished.json', '痛苦'],
    ['😨', 'fearful.json', '害怕'],
    ['😩', 'weary.json', '疲惫'],
    ['😪', 'sleepy.json', '困了'],
    ['😫', 'tired.json', '累坏了'],
    ['😬', 'grimacing.json', '龇牙'],
    ['😭', 'loudly_crying.json', '大哭'],
    ['😱', 'scream.json', '尖叫'],
    ['😲', 'astonished.json', '震惊'],
    ['😳', 'flushed.json', '脸红'],
    ['😡', 'angry.json', '愤怒'],
    ['🤔', 'thinking.json', '思考'],
    ['😎', 'sunglasses.json', '墨镜酷'],
    ['🥵', 'hot.json', '热'],
    ['🥶', 'cold.json', '冷'],
    ['🤗', 'hug.json', '拥抱'],
    ['🤫', 'shush.json', '嘘'],
    ['🤮', 'vomit.json', '呕吐'],
    ['😴', 'sleeping.json', '睡觉'],
    ['😈', 'devil.json', '恶魔'],
    ['😇', 'angel.json', '天使'],
    ['🤯', 'exploding_head.json', '爆炸'],
  ],
  animals: [
    ['🐶', 'dog.json', '狗'],
    ['🐱', 'cat.json', '猫'],
    ['🐷', 'pig.json', '猪'],
    ['🐵', 'monkey.json', '猴子'],
    ['🙈', 'monkey_face.json', '捂眼猴'],
    ['🐰', 'rabbit.json', '兔子'],
    ['🐯', 'tiger.json', '老虎'],
    ['🐸', 'frog.json', '青蛙'],
    ['🐦', 'bird.json', '小鸟'],
    ['🐣', 'hatching_chick.json', '破壳鸡'],
    ['🐤', 'baby_chick.json', '小鸡'],
    ['🐥', 'hatched_chick.json', '正面鸡'],
    ['🦋', 'butterfly.json', '蝴蝶'],
    ['🐝', 'bee.json', '蜜蜂'],
    ['🐢', 'turtle.json', '乌龟'],
    ['🐍', 'snake.json', '蛇'],
    ['🐉', 'dragon.json', '龙'],
    ['🐙', 'octopus.json', '章鱼'],
    ['🐬', 'dolphin.json', '海豚'],
    ['🐳', 'whale.json', '鲸鱼'],
    ['🐟', 'fish.json', '鱼'],
    ['🦄', 'unicorn.json', '独角兽'],
  ],
  nature: [
    ['🌈', 'rainbow.json', '彩虹'],
    ['❄️', 'snowflake.json', '雪花'],
    ['⚡', 'lightning.json', '闪电'],
    ['🌹', 'rose.json', '玫瑰'],
    ['🍀', 'four_leaf.json', '四叶草'],
  ],
  food: [
    ['🍜', 'ramen.json', '拉面'],
    ['☕', 'coffee.json', '咖啡'],
    ['🍷', 'wine.json', '红酒'],
  ],
  activities: [
    ['⚽', 'soccer.json', '足球'],
    ['🎾', 'tennis.json', '网球'],
    ['🏆', 'trophy.json', '奖杯'],
    ['🎲', 'dice.json', '骰子'],
  ],
  gestures: [
    ['👍', 'thumbs_up.json', '点赞'],
    ['👎', 'thumbs_down.json', '反对'],
    ['👏', 'clap.json', '鼓掌'],
    ['👋', 'wave.json', '挥手'],
    ['👌', 'ok.json', 'OK'],
    ['💪', 'muscle.json', '肌肉'],
    ['🙏', 'pray.json', '祈祷'],
    ['👀', 'eyes.json', '眼睛'],
    ['🙌', 'raised_hands.json', '举手'],
    ['☝️', 'point_up.json', '指上'],
    ['👇', 'point_down.json', '指下'],
    ['👈', 'point_left.json', '指左'],
    ['👉', 'point_right.json', '指右'],
    ['✊', 'fist.json', '拳头'],
    ['✌️', 'v_sign.json', '胜利'],
    ['🤙', 'call_me.json', '打电话'],
    ['🤟', 'love_you.json', '爱你'],
  ],
  symbols: [
    ['❤️', 'heart.json', '红心'],
    ['🧡', 'orange_heart.json', '橙心'],
    ['💛', 'yellow_heart.json', '黄心'],
    ['💚', 'green_heart.json', '绿心'],
    ['💙', 'blue_heart.json', '蓝心'],
    ['💜', 'purple_heart.json', '紫心'],
    ['💔', 'broken_heart.json', '心碎'],
    ['💖', 'sparkling_heart.json', '闪亮心'],
    ['💓', 'heartbeat.json', '心跳'],
    ['🔥', 'fire.json', '火焰'],
    ['💯', 'hundred.json', '满分'],
    ['✨', 'sparkles.json', '闪光'],
    ['🎉', 'party.json', '庆祝'],
    ['🎊', 'tada.json', '彩带'],
    ['🚀', 'rocket.json', '火箭'],
    ['👻', 'ghost.json', '幽灵'],
    ['💀', 'skull.json', '骷髅'],
    ['💩', 'poop.json', '便便'],
  ],
}

const all: readonly AnimatedEmoji[] = (Object.keys(rows) as EmojiCategory[]).flatMap((category) =>
  rows[category].map(([emoji, fileName, name]) => ({ emoji, fileName, name, category })),
)

const emojiToFile: ReadonlyMap<string, string> = new Map(
  all.map(({ emoji, fileName }) => [emoji, fileName]),
)

export const EmojiAnimations = {
  all,
  emojiToFile,
  /** Only the exact text counts, with its variation selector. */
  findByEmoji: (emoji: string): AnimatedEmoji | undefined =>
    all.find((animated) => animated.emoji === emoji),
}
