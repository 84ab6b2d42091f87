import { expectKeys, Rate, refuse } from './recording.mjs';
import { ring } from './ringing.mjs';

const Waves = {
  sine: (turn) => Math.sin(2 * Math.PI * turn),
  triangle: (turn) => 1 - 4 * Math.abs(turn - 0.5),
  saw: (turn) => 2 * turn - 1,
};

/// "0 1@.01 0@.5" is 0 at the start, 1 after 0.01 s and 0 after 0.5 s.
function curve(text, length) {
  const points = String(text).split(' ').map((point) => point.split('@').map(Number));
  if (points.flat().some(Number.isNaN)) refuse('a curve such as "0 1@.01 0@.5"', text);
  const values = new Float32Array(length).fill(points.at(-1)[0]);
  for (let p = 1; p < points.length; ++p) {
    const [from, start = 0] = points[p - 1];
    const [to, end] = points[p];
    const [first, last] = [Math.round(start * Rate), Math.round(end * Rate)];
    for (let i = first; i < Math.min(last, length); ++i) values[i] = from + ((to - from) * (i - first)) / (last - first);
  }
  return values;
}

/// Lets pass what is below ("low"), above ("high") or around ("band") a frequency that may move.
export function filter(samples, kind, frequencies) {
  const passed = new Float32Array(samples.length);
  const damping = kind === 'band' ? 0.35 : 1.4;
  let a = 0;
  let b = 0;
  for (let i = 0; i < samples.length; ++i) {
    const g = Math.tan((Math.PI * Math.min(frequencies[i], 0.45 * Rate)) / Rate);
    const high = (samples[i] - (damping + g) * a - b) / (1 + damping * g + g * g);
    const band = g * high + a;
    const low = g * band + b;
    a = g * high + band;
    b = g * band + low;
    passed[i] = kind === 'low' ? low : kind === 'high' ? high : damping * band;
  }
  return passed;
}

/// What a throat or a body of wood makes of a sound: it lets pass several bands side by side.
function resound(samples, bands, pitchFactor) {
  const sum = new Float32Array(samples.length);
  for (const band of bands) {
    const frequencies = curve(band, samples.length).map((frequency) => frequency * pitchFactor);
    filter(samples, 'band', frequencies).forEach((sample, i) => (sum[i] += sample));
  }
  return sum;
}

/// Vocal cords never swing twice alike: each swing's length and force differ, the more the rougher the voice is,
/// and breath rushes through as they open.
function throat(pitch, rough, random, pitchFactor) {
  let [turn, swing, force] = [1, 1, 1];
  return pitch.map((hertz, i) => {
    if (turn >= 1) {
      turn -= 1;
      swing = 1 + 0.3 * rough[i] * (random() - 0.5);
      force = 1 - 0.6 * rough[i] * random();
    }
    const breath = rough[i] * (2 * random() - 1);
    const sample = 1.7 * force * ((1 - turn) ** 2 * (1 + breath) - 0.33);
    turn += (hertz * swing * pitchFactor) / Rate;
    return sample;
  });
}

function raw(layer, length, random, pitchFactor) {
  if (layer.wave === 'throat') return throat(curve(layer.pitch, length), curve(layer.rough, length), random, pitchFactor);
  if (layer.wave === 'noise') return new Float32Array(length).map(() => 2 * random() - 1);
  if (layer.wave === 'ring') {
    const partials = layer.partials.split('|').map((partial) => partial.trim().split(' ').map(Number));
    return ring(partials, layer.pitch * pitchFactor, length);
  }
  const wave = Waves[layer.wave] ?? refuse(`one of noise, throat, ring, ${Object.keys(Waves).join(', ')}`, layer.wave);
  const pitch = curve(layer.pitch, length);
  let turn = 0;
  return pitch.map((hertz) => {
    const sample = wave(turn);
    turn += (hertz * pitchFactor) / Rate;
    turn -= Math.floor(turn);
    return sample;
  });
}

/// One sound of a layer: a wave, a struck thing or noise, whose pitch, volume and filters follow curves. `tremble` is
/// how many times a second its volume sways.
export function soundOf(layer, random, pitchFactor = 1) {
  const seconds = Math.max(...String(layer.volume).split(' ').map((point) => Number(point.split('@')[1] ?? 0)));
  const length = Math.round(seconds * Rate);
  let samples = raw(layer, length, random, pitchFactor);
  if (layer.tremble) {
    const tremor = raw({ wave: 'sine', pitch: layer.tremble }, length, random, pitchFactor);
    samples = samples.map((sample, i) => sample * (0.55 + 0.45 * tremor[i]));
  }
  for (const kind of ['low', 'high', 'band']) {
    if (layer[kind]) samples = filter(samples, kind, curve(layer[kind], length).map((frequency) => frequency * pitchFactor));
  }
  if (layer.bands) samples = resound(samples, layer.bands, pitchFactor);
  const volume = curve(layer.volume, length);
  return samples.map((sample, i) => sample * volume[i]);
}

/// A layer sounds once, or `times` times, `every` so many seconds; `loose` strews them by up to so many
/// seconds, `vary` changes each one's pitch by up to that part, and `uneven` makes it quieter by up to that part.
export function addLayer(recording, layer, random) {
  expectKeys(layer, 'wave pitch rough partials volume low high band bands tremble at times every loose vary uneven pan');
  const { at = 0, times = 1, every = 0, loose = 0, vary = 0, uneven = 0, pan = 0 } = layer;
  for (let i = 0; i < times; ++i) {
    const sound = soundOf(layer, random, 1 + vary * (2 * random() - 1));
    const second = at + i * every + loose * random();
    recording.add(sound, second, uneven ? 1 - uneven * random() : 1, pan);
  }
}
