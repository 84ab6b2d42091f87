import { soundOf } from './layers.mjs';
import { Rate } from './recording.mjs';
import { ring } from './ringing.mjs';

// Struck and plucked instruments ring out. Each partial: times the pitch, loudness, seconds until it has faded to a
// third. The higher the note, the shorter it rings. Damped ones stop with their note.
const Ringing = {
  guitar: { attack: 0.004, partials: [[1, 1, 0.9], [2, 0.62, 0.65], [3, 0.36, 0.42], [4, 0.14, 0.3], [5, 0.05, 0.2], [6, 0.07, 0.14], [7, 0.05, 0.1], [8, 0.03, 0.07]] },
  kalimba: { attack: 0.003, partials: [[1, 1, 0.75], [2, 0.1, 0.4], [5.4, 0.16, 0.07], [8.2, 0.05, 0.03]] },
  marimba: { attack: 0.002, partials: [[1, 1, 0.32], [3.98, 0.24, 0.08], [9.4, 0.06, 0.03]] },
  bell: { attack: 0.003, partials: [[1, 1, 1.3], [2, 0.22, 0.9], [2.76, 0.12, 0.5], [5.4, 0.06, 0.2]] },
  bass: { attack: 0.008, damped: true, partials: [[1, 1, 1.1], [2, 0.45, 0.6], [3, 0.16, 0.3], [4, 0.06, 0.15]] },
};

// Blown and bowed instruments sound as long as the note. Overtones: loudness of 1, 2, 3 ... times the pitch.
const Sustained = {
  pad: { attack: 0.9, release: 1.3, overtones: [1, 0.42, 0.2, 0.1, 0.05], choir: [-5, 0, 6], vibrato: 0 },
  strings: { attack: 0.12, release: 0.35, overtones: [1, 0.6, 0.42, 0.3, 0.2, 0.14, 0.1, 0.06], choir: [-6, 5], vibrato: 0.003 },
  pulse: { attack: 0.015, release: 0.1, overtones: [1, 0.55, 0.4, 0.26, 0.18, 0.12, 0.07], choir: [-4, 4], vibrato: 0 },
  flute: { attack: 0.07, release: 0.22, overtones: [1, 0.26, 0.1, 0.03], choir: [0], vibrato: 0.005 },
  horn: { attack: 0.06, release: 0.25, overtones: [1, 0.75, 0.5, 0.28, 0.14, 0.07], choir: [-3, 3], vibrato: 0.002 },
};

const Drums = {
  shaker: { wave: 'noise', volume: '0 .5@.02 0@.09', high: 5500 },
  drum: { wave: 'sine', pitch: '150 62@.07 55@.4', volume: '0 1@.004 .5@.1 0@.45' },
  tom: { wave: 'sine', pitch: '240 120@.06 105@.3', volume: '0 1@.004 .4@.08 0@.32' },
  clap: { wave: 'noise', volume: '0 3@.003 .8@.03 0@.14', band: 1500 },
};

function strike({ attack, damped, partials }, hertz, seconds) {
  const shorter = Math.min(1.5, Math.sqrt(330 / hertz));
  const audible = 5 * shorter * partials[0][2];
  const length = Math.round(Math.min(audible, damped ? seconds + 0.05 : audible) * Rate);
  const samples = ring(partials.map(([ratio, loudness, fading]) => [ratio, loudness, fading * shorter]), hertz, length);
  const rise = attack * Rate;
  return samples.map((s, i) => s * Math.min(1, i / rise, (length - i) / (0.05 * Rate)));
}

function sustain({ attack, release, overtones, choir, vibrato }, hertz, seconds) {
  const wave = new Float32Array(2049);
  overtones.forEach((loudness, n) => {
    if (hertz * (n + 1) > 0.4 * Rate) return;
    for (let i = 0; i < wave.length; ++i) wave[i] += loudness * Math.sin((2 * Math.PI * (n + 1) * i) / 2048);
  });
  const samples = new Float32Array(Math.round((seconds + release) * Rate));
  choir.forEach((cents, voice) => {
    const step = (2048 * hertz * 2 ** (cents / 1200)) / Rate;
    let place = (voice * 700) % 2048;
    for (let i = 0; i < samples.length; ++i) {
      const whole = Math.floor(place);
      samples[i] += (wave[whole] + (place - whole) * (wave[whole + 1] - wave[whole])) / choir.length;
      // The vibrato sets in late, as a player's does.
      const sway = vibrato && vibrato * Math.min(1, i / (0.8 * Rate)) * Math.sin((2 * Math.PI * 5.2 * i) / Rate);
      place = (place + step * (1 + sway)) % 2048;
    }
  });
  return samples.map((s, i) => s * Math.min(1, i / (attack * Rate), (samples.length - i) / (release * Rate)));
}

const made = new Map();

/// The sound of one note, `seconds` long where the instrument can hold it.
export function note(instrument, hertz, seconds, random) {
  const key = `${instrument} ${hertz} ${seconds}`;
  if (!made.has(key)) made.set(key, make(instrument, hertz, seconds, random));
  return made.get(key);
}

function make(instrument, hertz, seconds, random) {
  if (Ringing[instrument]) return strike(Ringing[instrument], hertz, seconds);
  if (Sustained[instrument]) return sustain(Sustained[instrument], hertz, seconds);
  if (Drums[instrument]) return soundOf(Drums[instrument], random);
  throw new Error(`there is no instrument "${instrument}"`);
}
