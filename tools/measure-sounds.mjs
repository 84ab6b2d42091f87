// For those who can't listen: node tools/measure-sounds.mjs [NAME...]
// Loudness is the one of the recipe; "small" what a small loudspeaker gives of it, which plays nothing below 300 Hz.
// The parts of low, middle and high tones are in percent. A click is a jump at the begin, the end or the seam of a
// loop beyond those that are in the sound anyway, in percent of the loudest there can be.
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
  };
}

const wanted = process.argv.slice(2);
const figures = {};
for (const [name, recipe] of readRecipes('data/sounds')) {
  if (wanted.length && !wanted.some((part) => name.startsWith(part))) continue;
  const found = Object.entries(measure(recipe, record(name, recipe)));
  figures[name] = Object.fromEntries(found.map(([key, value]) => [key, Number(value.toFixed(1))]));
}
console.table(figures);
