// Plays every recipe of data/sounds/ into a WAV file of its name: node tools/sounds.mjs FOLDER
// A recipe is either a song (tools/sounds/music.mjs) or layers of waves and noise (tools/sounds/layers.mjs).
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { addLayer } from './sounds/layers.mjs';
import { play } from './sounds/music.mjs';
import { randomFrom, Recording } from './sounds/recording.mjs';

function record(recipe, random) {
  if (recipe.chords) return play(recipe, random);
  const recording = new Recording(recipe.seconds, recipe.loop);
  for (const layer of recipe.layers) addLayer(recording, layer, random);
  return recording;
}

const folder = process.argv[2];
for (const file of readdirSync('data/sounds', { recursive: true }).filter((file) => file.endsWith('.json'))) {
  const name = file.replace('.json', '');
  const recipe = JSON.parse(readFileSync(`data/sounds/${file}`, 'utf8'));
  // Steps and the like have several takes, so that they don't sound like a machine.
  for (let take = 1; take <= (recipe.takes ?? 1); ++take) {
    const target = `${folder}/${name}${recipe.takes ? `-${take}` : ''}.wav`;
    const recording = record(recipe, randomFrom(target.slice(folder.length)));
    if (recipe.room) recording.addRoom(recipe.room);
    if (!recording.loop) recording.fadeOut();
    mkdirSync(dirname(target), { recursive: true });
    writeFileSync(target, recording.toWav(recipe.level ?? -3));
  }
}
