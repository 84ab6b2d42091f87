// Plays every recipe of data/sounds/ into a WAV file of its name: node tools/sounds.mjs FOLDER
// A recipe is either a song (tools/sounds/music.mjs) or layers of waves and noise (tools/sounds/layers.mjs).
import { mkdirSync, writeFileSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { dirname } from 'node:path';
import { isMainThread, Worker, workerData } from 'node:worker_threads';
import { at, readRecipes, record } from './sounds/recipes.mjs';
import { toWav } from './sounds/wav.mjs';

const players = Math.min(4, availableParallelism());

function playEach(folder, first) {
  const recipes = readRecipes('data/sounds');
  for (let i = first; i < recipes.length; i += players) {
    const [name, recipe, place] = recipes[i];
    for (let take = 1; take <= (recipe.takes ?? 1); ++take) {
      const target = `${folder}/${name}${recipe.takes ? `-${take}` : ''}.wav`;
      mkdirSync(dirname(target), { recursive: true });
      writeFileSync(target, toWav(at(place, () => record(name, recipe, take))));
    }
  }
}

if (isMainThread) {
  for (let first = 0; first < players; ++first) {
    new Worker(new URL(import.meta.url), { workerData: { folder: process.argv[2], first } }).on('error', ({ message }) => {
      console.error(message);
      process.exit(1);
    });
  }
} else {
  playEach(workerData.folder, workerData.first);
}
