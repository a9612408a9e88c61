/** Hertz of a note such as `C5` or `F#4`. */
function pitch(name) {
  const [, letter, sharp, octave] = /^([A-G])(#?)(\d)$/.exec(name)
  const step = { C: 0, D: 2, E: 4, F: 5, G: 7, A: 9, B: 11 }[letter] + (sharp ? 1 : 0)
  return 440 * 2 ** (octave - 4 + (step - 9) / 12)
}

/** Notes at an even pace; a dot is a rest. */
function melody(instrument, text, { pace, ring = 0.6, seconds }) {
  const names = text.split(' ')
  const notes = names.flatMap((name, index) =>
    name === '.' ? [] : [[index * pace, pitch(name), ring]],
  )
  return { instrument, notes, seconds: seconds ?? names.length * pace + ring }
}

/** The same sound several times over. */
const repeated = (times, every, [start, ...note]) =>
  Array.from({ length: times }, (_, index) => [start + index * every, ...note])

/** A ringtone is played in a loop, so it ends with a rest. */
const rings = (instrument, text, pace, seconds = 2.4) =>
  melody(instrument, text, { pace, ring: 0.8, seconds })

const messages = {
  coin: melody('bell', 'B5 E6', { pace: 0.08 }),
  crisp: melody('glass', 'E6', { pace: 0.05 }),
  dew: melody('soft', 'G5 D6', { pace: 0.12 }),
  wood: melody('wood', 'G4 C5', { pace: 0.12, ring: 0.25 }),
  star: melody('bell', 'C6 E6 G6', { pace: 0.07 }),
  doorbell: melody('bell', 'E5 C5', { pace: 0.35, ring: 0.8 }),
  pager: { instrument: 'beep', seconds: 0.35, notes: repeated(2, 0.16, [0, 1320, 0.09]) },
  tritone: melody('string', 'D5 A5 F#5', { pace: 0.13 }),
  bubble: { instrument: 'soft', seconds: 0.2, notes: [[0, 320, 0.14, 900]] },
  knock: { instrument: 'wood', seconds: 0.45, notes: repeated(2, 0.17, [0, 190, 0.2]) },
  whistle: {
    instrument: 'beep',
    seconds: 0.45,
    notes: [
      [0, 1100, 0.16, 1900],
      [0.2, 1900, 0.2, 1300],
    ],
  },
  glass: melody('glass', 'A6 C6', { pace: 0.04 }),
  radio: {
    instrument: 'beep',
    seconds: 0.3,
    notes: [
      [0, 900, 0.07],
      [0.1, 1500, 0.12],
    ],
  },
  marimba: melody('wood', 'C5 E5 G5 C6', { pace: 0.09, ring: 0.3 }),
  drop: {
    instrument: 'soft',
    seconds: 0.6,
    notes: [
      [0, 700, 0.12, 1300],
      [0.2, 900, 0.12, 1600],
      [0.38, 600, 0.15, 1200],
    ],
  },
  bicycle: { instrument: 'glass', seconds: 0.7, notes: repeated(5, 0.055, [0, 2100, 0.45]) },
}

const ringtones = {
  ringtone: rings('string', 'E5 G5 C6 G5 E5 G5 C6', 0.18),
  breeze: rings('soft', 'C5 . E5 . G5 . B5', 0.16),
  harbor: rings('soft', 'G4 C5 . G4 D5', 0.28),
  telephone: { instrument: 'glass', seconds: 2.4, notes: repeated(16, 0.06, [0, 1050, 0.3]) },
  bells: rings('bell', 'E5 C5 E5 C5', 0.3),
  deskphone: {
    instrument: 'beep',
    seconds: 2.4,
    notes: [...repeated(6, 0.06, [0, 850, 0.05]), ...repeated(6, 0.06, [0.6, 850, 0.05])],
  },
  digital: { instrument: 'beep', seconds: 2, notes: repeated(4, 0.22, [0, 1000, 0.1, 1400]) },
  clock: rings('bell', 'E5 C5 D5 G4', 0.42),
  musicbox: rings('glass', 'C6 G5 E6 C6 G6 E6 D6', 0.2),
  piano: rings('string', 'C4 G4 C5 E5 G5 E5', 0.22),
  guitar: rings('string', 'E3 B3 E4 G4 B4 E5', 0.1),
  pulse: { instrument: 'wood', seconds: 2, notes: repeated(6, 0.2, [0, 240, 0.2]) },
  windchime: rings('glass', 'A5 E6 . C6 G6 . D6', 0.17),
  ringback: {
    instrument: 'beep',
    seconds: 2.4,
    notes: [
      [0, 440, 1],
      [0, 480, 1],
    ],
  },
}

export const tones = { ...messages, ...ringtones }
