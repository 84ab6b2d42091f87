// Copies icons of the installed icon set into data/icons/, where the build finds them:
//   node tools/icons.mjs anchor palm-tree
import { readFileSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';

const set = createRequire(import.meta.url)('@iconify-json/game-icons/icons.json');
for (const name of process.argv.slice(2)) {
  const icon = set.icons[name] ?? set.icons[set.aliases[name]?.parent];
  if (!icon) throw new Error(`there is no icon "${name}"`);
  const drawing = icon.body.replaceAll('currentColor', '#fff');
  writeFileSync(`data/icons/${name}.svg`, `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 512 512">${drawing}</svg>\n`);
}
