import { note } from './instruments.mjs';
import { expectKeys, Recording, refuse } from './recording.mjs';

const Tones = { C: 0, D: 2, E: 4, F: 5, G: 7, A: 9, B: 11 };
const Chords = { '': [0, 4, 7], m: [0, 3, 7], 7: [0, 4, 7, 10], m7: [0, 3, 7, 10], maj7: [0, 4, 7, 11], sus: [0, 5, 7] };

function tone(name) {
  return Tones[name[0]] + (name[1] === '#') - (name[1] === 'b');
}

/// "Bm/D" is B minor over a low D.
function chord(text) {
  const [, root, kind, , low = root] = text.match(/^([A-G][#b]?)([^/]*)(\/(.*))?$/) ?? [];
  if (!Chords[kind]) refuse('a chord such as D, Bm7 or A/C#', text);
  return { root: tone(root), steps: Chords[kind], low: tone(low) };
}

/// A token of a bar: a note such as F#5, a step of the chord (1 is its root, 0 its low note), or x for a drum.
/// "close" keeps the steps within one octave, so that chords glide into each other.
function key(token, { root, steps, low }, { octave = 4, close }) {
  if (/^[A-G]/.test(token)) return tone(token) + 12 * (Number(token.at(-1)) + 1);
  if (token === 'x' || token === 'o') return 60;
  const step = Number(token) - 1;
  if (Number.isNaN(step)) refuse('a note such as F#5, a step of the chord, x, o, - or .', token);
  if (step < 0) return low + 12 * (octave + 1);
  if (close) return ((root + steps[step % steps.length]) % 12) + 12 * (octave + 1);
  return root + steps[step % steps.length] + 12 * (octave + 1 + Math.floor(step / steps.length));
}

/// A song names one chord for each bar. Each part plays its bars over and over; the tokens of a bar share its
/// time evenly, "-" holds the last note, "." is silence, and "o" is a soft "x". After the last bar it rests for so
/// many seconds before it begins again.
export function play(song, random) {
  expectKeys(song, 'tempo beats chords rest parts room loudness');
  const chords = song.chords.split(/[\s|]+/).map(chord);
  const bar = (60 * song.beats) / song.tempo;
  const recording = new Recording(chords.length * bar + (song.rest ?? 0), true);
  for (const part of song.parts) {
    expectKeys(part, 'instrument volume pan octave close from to bars');
    const { instrument, volume, pan = 0, from = 1, to = chords.length, bars } = part;
    const written = bars.split('|').map((text) => text.trim().split(/\s+/));
    for (let b = from - 1; b < to; ++b) {
      const tokens = written[(b - from + 1) % written.length];
      tokens.forEach((token, place) => {
        if (token === '-' || token === '.') return;
        let held = 1;
        while (tokens[place + held] === '-') ++held;
        const hertz = 440 * 2 ** ((key(token, chords[b], part) - 69) / 12);
        const sound = note(instrument, hertz, (held * bar) / tokens.length, random);
        // Nobody plays like a clock: a little late, a little softer, the first of a bar a little stronger.
        const second = (b + place / tokens.length) * bar + 0.008 * random();
        const force = (token === 'o' ? 0.45 : 1) * (place ? 0.82 : 1) * (0.9 + 0.1 * random());
        recording.add(sound, second, volume * force, pan);
      });
    }
  }
  return recording;
}
