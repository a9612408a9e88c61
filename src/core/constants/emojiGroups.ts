export type EmojiCategory =
  'faces' | 'animals' | 'nature' | 'food' | 'activities' | 'gestures' | 'symbols'

interface Group {
  readonly category: EmojiCategory
  readonly label: string
  /** Stands on the picker's tab. */
  readonly icon: string
  /** Emoji, drawing and name, one to a line. */
  readonly rows: string
}

/** In the order of the picker. */
export const emojiGroups: readonly Group[] = [
  {
    category: 'faces',
    label: '笑脸',
    icon: '😂',
    rows: `
      😂 joy 笑哭
      😆 laughing 大笑
      😊 smiling 微笑
      😉 wink 眨眼
      😍 heart_eyes 花痴
      🥰 blush 脸红
      😋 yum 好吃
      😌 relieved 放松
      🤩 star_eyes 星星眼
      😏 smirk 得意
      😒 unamused 不高兴
      😓 sweat 冷汗
      😔 pensive 沉思
      😕 confused 困惑
      😖 confounded 纠结
      😗 kissing 亲亲
      😘 kiss 飞吻
      😚 kissing_closed 羞涩亲
      😛 stuck_out 吐舌
      😜 wink_tongue 调皮
      😞 disappointed 失望
      😟 worried 担心
      😮 surprised 惊讶
      😢 crying 难过
      😤 triumph 哼
      😦 frowning 皱眉
      😧 anguished 痛苦
      😨 fearful 害怕
      😩 weary 疲惫
      😪 sleepy 困了
      😫 tired 累坏了
      😬 grimacing 龇牙
      😭 loudly_crying 大哭
      😱 scream 尖叫
      😲 astonished 震惊
      😳 flushed 脸红
      😡 angry 愤怒
      🤔 thinking 思考
      😎 sunglasses 墨镜酷
      🥵 hot 热
      🥶 cold 冷
      🤗 hug 拥抱
      🤫 shush 嘘
      🤮 vomit 呕吐
      😴 sleeping 睡觉
      😈 devil 恶魔
      😇 angel 天使
      🤯 exploding_head 爆炸
    `,
  },
  {
    category: 'animals',
    label: '动物',
    icon: '🐱',
    rows: `
      🐶 dog 狗
      🐱 cat 猫
      🐷 pig 猪
      🐵 monkey 猴子
      🙈 monkey_face 捂眼猴
      🐰 rabbit 兔子
      🐯 tiger 老虎
      🐸 frog 青蛙
      🐦 bird 小鸟
      🐣 hatching_chick 破壳鸡
      🐤 baby_chick 小鸡
      🐥 hatched_chick 正面鸡
      🦋 butterfly 蝴蝶
      🐝 bee 蜜蜂
      🐢 turtle 乌龟
      🐍 snake 蛇
      🐉 dragon 龙
      🐙 octopus 章鱼
      🐬 dolphin 海豚
      🐳 whale 鲸鱼
      🐟 fish 鱼
      🦄 unicorn 独角兽
    `,
  },
  {
    category: 'nature',
    label: '自然',
    icon: '🌈',
    rows: `
      🌈 rainbow 彩虹
      ❄️ snowflake 雪花
      ⚡ lightning 闪电
      🌹 rose 玫瑰
      🍀 four_leaf 四叶草
    `,
  },
  {
    category: 'food',
    label: '美食',
    icon: '☕',
    rows: `
      🍜 ramen 拉面
      ☕ coffee 咖啡
      🍷 wine 红酒
    `,
  },
  {
    category: 'activities',
    label: '活动',
    icon: '⚽',
    rows: `
      ⚽ soccer 足球
      🎾 tennis 网球
      🏆 trophy 奖杯
      🎲 dice 骰子
    `,
  },
  {
    category: 'gestures',
    label: '手势',
    icon: '👍',
    rows: `
      👍 thumbs_up 点赞
      👎 thumbs_down 反对
      👏 clap 鼓掌
      👋 wave 挥手
      👌 ok OK
      💪 muscle 肌肉
      🙏 pray 祈祷
      👀 eyes 眼睛
      🙌 raised_hands 举手
      ☝️ point_up 指上
      👇 point_down 指下
      👈 point_left 指左
      👉 point_right 指右
      ✊ fist 拳头
      ✌️ v_sign 胜利
      🤙 call_me 打电话
      🤟 love_you 爱你
    `,
  },
  {
    category: 'symbols',
    label: '爱心',
    icon: '❤️',
    rows: `
      ❤️ heart 红心
      🧡 orange_heart 橙心
      💛 yellow_heart 黄心
      💚 green_heart 绿心
      💙 blue_heart 蓝心
      💜 purple_heart 紫心
      💔 broken_heart 心碎
      💖 sparkling_heart 闪亮心
      💓 heartbeat 心跳
      🔥 fire 火焰
      💯 hundred 满分
      ✨ sparkles 闪光
      🎉 party 庆祝
      🎊 tada 彩带
      🚀 rocket 火箭
      👻 ghost 幽灵
      💀 skull 骷髅
      💩 poop 便便
    `,
  },
]
