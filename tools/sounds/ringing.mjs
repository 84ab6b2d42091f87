import { Rate } from './recording.mjs';

/// A struck thing rings out in several tones at once. Each partial: times the pitch, loudness, seconds until it
/// has faded to a third.
export function ring(partials, hertz, length) {
  const samples = new Float32Array(length);
  for (const [ratio, loudness, fading] of partials) {
    const turn = (2 * Math.PI * hertz * ratio) / Rate;
    if (turn > 2.8) continue;
    // A fading sine made from its own last two values.
    const fade = Math.exp(-1 / (fading * Rate));
    const next = 2 * fade * Math.cos(turn);
    let before = 0;
    let now = loudness * fade * Math.sin(turn);
    for (let i = 1; i < length; ++i) {
      samples[i] += now;
      [before, now] = [now, next * now - fade * fade * before];
    }
  }
  return samples;
}
