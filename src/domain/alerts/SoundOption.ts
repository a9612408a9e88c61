import { localized, type Texts } from '@/core/i18n/localized'

interface Sound {
  readonly label: Texts
  /** Among the client's own sounds. */
  readonly file?: string
}

/** Every tone. The names are stored, and so are the numbers of the first three. */
const sounds = {
  coin: { label: { zhCN: '金币', zhTW: '金幣', en: 'Coin' }, file: 'crisp' },
  crisp: { label: { zhCN: '清脆', zhTW: '清脆', en: 'Crisp' }, file: 'coin' },
  none: { label: { zhCN: '无', zhTW: '無', en: 'None' } },
  dew: { label: { zhCN: '露珠', zhTW: '露珠', en: 'Dew' }, file: 'dew' },
  wood: { label: { zhCN: '木音', zhTW: '木音', en: 'Wood' }, file: 'wood' },
  star: { label: { zhCN: '星光', zhTW: '星光', en: 'Starlight' }, file: 'star' },
  classic: { label: { zhCN: '经典', zhTW: '經典', en: 'Classic' }, file: 'ringtone' },
  breeze: { label: { zhCN: '清风', zhTW: '清風', en: 'Breeze' }, file: 'breeze' },
  harbor: { label: { zhCN: '海湾', zhTW: '海灣', en: 'Harbor' }, file: 'harbor' },
  device: { label: { zhCN: '系统铃声', zhTW: '系統鈴聲', en: 'System tone' } },
  doorbell: { label: { zhCN: '经典叮咚', zhTW: '經典叮咚', en: 'Ding dong' }, file: 'doorbell' },
  pager: { label: { zhCN: '双短音', zhTW: '雙短音', en: 'Double beep' }, file: 'pager' },
  telephone: { label: { zhCN: '老式电话', zhTW: '老式電話', en: 'Telephone' }, file: 'telephone' },
  bells: { label: { zhCN: '双铃', zhTW: '雙鈴', en: 'Twin bells' }, file: 'bells' },
  tritone: { label: { zhCN: '经典三音', zhTW: '經典三音', en: 'Triple chime' }, file: 'tritone' },
  bubble: { label: { zhCN: '气泡', zhTW: '氣泡', en: 'Bubble pop' }, file: 'bubble' },
  knock: { label: { zhCN: '敲门', zhTW: '敲門', en: 'Knock' }, file: 'knock' },
  whistle: { label: { zhCN: '口哨', zhTW: '口哨', en: 'Whistle' }, file: 'whistle' },
  glass: { label: { zhCN: '碰杯', zhTW: '碰杯', en: 'Clink' }, file: 'glass' },
  radio: { label: { zhCN: '对讲机', zhTW: '對講機', en: 'Walkie-talkie' }, file: 'radio' },
  marimba: { label: { zhCN: '木琴', zhTW: '木琴', en: 'Marimba' }, file: 'marimba' },
  drop: { label: { zhCN: '水滴', zhTW: '水滴', en: 'Raindrops' }, file: 'drop' },
  deskphone: { label: { zhCN: '座机双响', zhTW: '座機雙響', en: 'Desk phone' }, file: 'deskphone' },
  digital: { label: { zhCN: '电子振铃', zhTW: '電子振鈴', en: 'Digital ring' }, file: 'digital' },
  clock: { label: { zhCN: '时钟报时', zhTW: '時鐘報時', en: 'Clock chimes' }, file: 'clock' },
  musicbox: { label: { zhCN: '八音盒', zhTW: '八音盒', en: 'Music box' }, file: 'musicbox' },
  piano: { label: { zhCN: '晨间钢琴', zhTW: '晨間鋼琴', en: 'Morning piano' }, file: 'piano' },
  guitar: { label: { zhCN: '吉他拨弦', zhTW: '吉他撥弦', en: 'Plucked strings' }, file: 'guitar' },
  pulse: { label: { zhCN: '节拍', zhTW: '節拍', en: 'Pulse' }, file: 'pulse' },
  windchime: { label: { zhCN: '风铃', zhTW: '風鈴', en: 'Wind chimes' }, file: 'windchime' },
  bicycle: { label: { zhCN: '单车铃', zhTW: '單車鈴', en: 'Bicycle bell' }, file: 'bicycle' },
  ringback: { label: { zhCN: '电话回铃', zhTW: '電話回鈴', en: 'Ringback' }, file: 'ringback' },
} as const satisfies Record<string, Sound>

export type SoundOption = keyof typeof sounds

export const soundOptions = Object.keys(sounds) as readonly SoundOption[]

export const soundLabel = (option: SoundOption): string => localized(sounds[option].label)

/** Where the tone lies; undefined for silence and for the phone's own tone. */
export function soundAddress(option: SoundOption): string | undefined {
  const { file }: Sound = sounds[option]
  return file && `/assets/sounds/${file}.wav`
}
