import { Rate } from './recording.mjs';

/// Ears hear less of low tones and more of those around 3000 Hz: two filters, each given by its five coefficients.
const Ears = [
  [1.5308412, -2.6509799, 1.1690790, -1.6636551, 0.7125954],
  [1, -2, 1, -1.9891697, 0.9891991],
];

function heard(samples, [b0, b1, b2, a1, a2]) {
  const filtered = new Float32Array(samples.length);
  let [x1, x2, y1, y2] = [0, 0, 0, 0];
  for (let i = 0; i < samples.length; ++i) {
    const x = samples[i];
    const y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
    x2 = x1;
    x1 = x;
    y2 = y1;
    y1 = y;
    filtered[i] = y;
  }
  return filtered;
}

/// How loud the loudest 0.3 s are to ears, in decibels below the loudest there could be.
export function loudness(channels) {
  const step = Math.round(0.1 * Rate);
  const powers = new Float64Array(Math.ceil(channels[0].length / step) + 2);
  for (const channel of channels) {
    Ears.reduce(heard, channel).forEach((sample, i) => (powers[Math.floor(i / step) + 1] += sample * sample));
  }
  let most = 1e-12;
  for (let i = 1; i < powers.length - 1; ++i) most = Math.max(most, powers[i - 1] + powers[i] + powers[i + 1]);
  return 10 * Math.log10(most / (3 * step)) - 0.7;
}

/// Gives the loudest moment this loudness. Peaks that would be too high are bent down smoothly instead of cut.
export function setLoudness(channels, decibels) {
  const found = loudness(channels);
  if (!(found > -100)) throw new Error('expected a sound, found silence: a length, pitch or tone is missing or no number');
  const gain = 10 ** ((decibels - found) / 20);
  const room = 0.6;
  const top = 0.95 - room;
  for (const channel of channels) {
    channel.forEach((sample, i) => {
      const size = Math.abs(gain * sample);
      channel[i] = Math.sign(sample) * (size <= room ? size : room + top * Math.tanh((size - room) / top));
    });
  }
}
