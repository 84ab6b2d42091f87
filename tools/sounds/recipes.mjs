import { readdirSync, readFileSync } from 'node:fs';
import { addLayer } from './layers.mjs';
import { setLoudness } from './loudness.mjs';
import { play } from './music.mjs';
import { expectKeys, randomFrom, Recording } from './recording.mjs';

const isOne = (recipe) => recipe.chords || recipe.layers;

/// Does the work. What is thrown meanwhile names the place.
export function at(place, work) {
  try {
    return work();
  } catch (error) {
    error.message = `${place}: ${error.message}`;
    throw error;
  }
}

/// All recipes of a folder by the names of their sounds: boar.json with {"hurt": ...} is "boar-hurt". The third value
/// is the place of the recipe.
export function readRecipes(folder) {
  return readdirSync(folder, { recursive: true })
    .filter((file) => file.endsWith('.json'))
    .flatMap((file) => {
      const name = file.replace('.json', '');
      const path = `${folder}/${file}`;
      const found = at(path, () => JSON.parse(readFileSync(path, 'utf8')));
      if (isOne(found)) return [[name, found, path]];
      return Object.entries(found).map(([part, recipe]) => [`${name}-${part}`, recipe, `${path}: ${part}`]);
    });
}

function begin(recipe, random) {
  if (recipe.chords) return play(recipe, random);
  expectKeys(recipe, 'seconds takes loop loose layers room loudness');
  const recording = new Recording(recipe.seconds, recipe.loop);
  const late = recipe.loose ? recipe.loose * random() : 0;
  for (const layer of recipe.layers) addLayer(recording, { ...layer, at: (layer.at ?? 0) + late }, random);
  return recording;
}

/// The channels of a sound. Steps and the like have several takes, so that they don't sound like a machine.
export function record(name, recipe, take = 1) {
  const recording = begin(recipe, randomFrom(`${name} ${take}`));
  if (recipe.room) recording.addRoom(recipe.room);
  if (!recording.loop) recording.fadeOut();
  setLoudness(recording.channels, recipe.loudness ?? -20);
  return recording.channels;
}
