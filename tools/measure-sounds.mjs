// Measures the sounds, for those who can't listen: node tools/measure-sounds.mjs [NAME...]
// Loudness is the one of the recipe; "small" what a small loudspeaker gives of it, which plays nothing below 300 Hz.
// The parts of low, middle and high tones are in percent. A click is a jump at the begin, the end or the seam of a
// loop beyond those that are in the sound anyway, in percent of the loudest there can be. "tone" is how like each swing
// is to the next, in percent: horns have 80 and more, throats 20 to 45, the wind less. "regular" is how like a machine a
// loop grows louder and softer: above 50 one can beat time to the sea.
import { filter } from './sounds/layers.mjs';
import { loudness } from './sounds/loudness.mjs';
import { readRecipes, record } from './sounds/recipes.mjs';
import { Rate } from './sounds/recording.mjs';

const power = (samples) => samples.reduce((sum, sample) => sum + sample * sample, 0);
const above = (samples, hertz) => filter(samples, 'high', new Float32Array(samples.length).fill(hertz));

function click(channel, isLoop) {
  if (!isLoop) return 100 * Math.max(Math.abs(channel[0]), Math.abs(channel.at(-1)));
  const usual = channel.reduce((most, sample, i) => Math.max(most, i && Math.abs(sample - channel[i - 1])), 0);
  return 100 * Math.max(0, Math.abs(channel[0] - channel.at(-1)) - usual);
}

/// How like samples are to those so many steps later, from -1 to 1, for each of these steps.
function likeness(samples, start, length, from, to) {
  return Array.from({ length: to - from + 1 }, (_, i) => {
    let [both, one, other] = [0, 1e-9, 1e-9];
    for (let at = start; at < start + length; ++at) {
      const later = samples[(at + from + i) % samples.length];
      both += samples[at] * later;
      one += samples[at] ** 2;
      other += later ** 2;
    }
    return both / Math.sqrt(one * other);
  });
}

/// How much of a sound is a tone of 50 to 400 Hz, in percent. Looks at 60 ms at a time, of which louder ones count
/// more.
function tone(channel) {
  const step = 4;
  const samples = filter(channel, 'low', new Float32Array(channel.length).fill(4000)).filter((_, i) => i % step === 0);
  const [rate, length] = [Rate / step, Math.round((0.06 * Rate) / step)];
  let [sum, all] = [0, 1e-9];
  for (let start = 0; start + 2 * length < samples.length; start += length) {
    const loud = power(samples.subarray(start, start + length));
    sum += loud * Math.max(...likeness(samples, start, length, Math.round(rate / 400), Math.round(rate / 50)));
    all += loud;
  }
  return (100 * sum) / all;
}

/// How regularly a sound grows louder and softer, in percent. Smooths its loudness over half a second, and tells how
/// like itself that becomes again after it has been unlike.
function regular(channel) {
  const step = Math.round(0.1 * Rate);
  const levels = [];
  for (let i = 0; i + step <= channel.length; i += step) levels.push(10 * Math.log10(power(channel.subarray(i, i + step)) + 1e-6));
  const smooth = levels.map((_, i) => [0, 1, 2, 3, 4].reduce((sum, by) => sum + levels[(i + by) % levels.length], 0) / 5);
  const mean = smooth.reduce((sum, level) => sum + level, 0) / smooth.length;
  const swell = smooth.map((level) => level - mean);
  const likenesses = likeness(swell, 0, swell.length, 0, Math.floor(swell.length / 2));
  const unlike = likenesses.findIndex((like) => like < 0);
  return unlike < 0 ? 0 : 100 * Math.max(0, ...likenesses.slice(unlike));
}

function measure(recipe, channels) {
  const [left] = channels;
  const [middle, high] = [300, 2500].map((hertz) => (100 * power(above(left, hertz))) / power(left));
  const small = channels.map((channel) => above(above(channel, 300), 300));
  return {
    seconds: left.length / Rate,
    loudness: loudness(channels),
    small: loudness(small),
    peak: 20 * Math.log10(Math.max(...channels.map((channel) => channel.reduce((a, b) => Math.max(a, Math.abs(b)), 0)))),
    low: 100 - middle,
    middle: middle - high,
    high,
    click: click(left, recipe.loop || recipe.chords),
    tone: recipe.chords ? undefined : tone(left.subarray(0, 6 * Rate)),
    regular: recipe.loop && left.length > 8 * Rate ? regular(left) : undefined,
  };
}

const wanted = process.argv.slice(2);
const figures = {};
for (const [name, recipe] of readRecipes('data/sounds')) {
  if (wanted.length && !wanted.some((part) => name.startsWith(part))) continue;
  const found = Object.entries(measure(recipe, record(name, recipe))).filter(([, value]) => value !== undefined);
  figures[name] = Object.fromEntries(found.map(([key, value]) => [key, Number(value.toFixed(1))]));
}
console.table(figures);
