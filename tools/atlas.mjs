// Draws every sprite of the interface into two sheets, and the window's icon: node tools/atlas.mjs FOLDER
// Sprites are the drawings of data/sprites/ and the icons of data/icons.json, some of which stand on a drawing.
// Those that are only white share a sheet, of which the game keeps a quarter. The list beside the sheets tells
// each one's name, its sheet, its place from the upper left and its size in pixels, and the border (left, bottom,
// right, top) that keeps its size when the rest is stretched. The large pictures of data/sprites/windows/ are files
// of their own, as the game reads them only for the windows that show them.
import { Resvg } from '@resvg/resvg-js';
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { PNG } from 'pngjs';

const Cell = 128;
const Gutter = 4;
const Width = 4096;
const RowAbove = 2;  // the filter that is read fastest

const { icons, named, on } = JSON.parse(readFileSync('data/icons.json', 'utf8'));
const set = createRequire(import.meta.url)('@iconify-json/game-icons/icons.json');

const drawingsIn = (folder) =>
  readdirSync(folder)
    .filter((file) => file.endsWith('.svg'))
    .sort()
    .map((file) => file.replace('.svg', ''));

function draw(svg) {
  const { width, height, pixels } = new Resvg(svg, { font: { loadSystemFonts: false } }).render();
  return { width, height, pixels };
}

function bodyOf(icon) {
  const { body } = set.icons[icon] ?? set.icons[set.aliases[icon]?.parent] ?? {};
  if (!body) throw new Error(`data/icons.json: there is no icon "${icon}"`);
  return body;
}

function drawIcon(icon, names) {
  const head = `<svg xmlns="http://www.w3.org/2000/svg" width="${Cell}" height="${Cell}" viewBox="0 0 512 512"`;
  return { names, ...draw(`${head} color="#fff">${bodyOf(icon)}</svg>`) };
}

function drawShape(name, icon) {
  const svg = readFileSync(`data/sprites/${name}.svg`, 'utf8');
  const border = svg.match(/data-border="([^"]*)"/)?.[1].split(' ').map(Number);
  if (!icon) return { names: [name], border, ...draw(svg) };
  const [x, y, size] = svg.match(/data-icon="([^"]*)"/)[1].split(' ');
  const placed = `<svg x="${x}" y="${y}" width="${size}" height="${size}" viewBox="0 0 512 512">${bodyOf(icon)}</svg>`;
  return draw(svg.replace('</svg>', `${placed}</svg>`));
}

const namesOf = new Map();
for (const [name, icon] of [...icons.map((icon) => [icon, icon]), ...Object.entries(named)]) {
  namesOf.set(icon, [...(namesOf.get(icon) ?? []), name]);
}
const sprites = [
  ...drawingsIn('data/sprites').map((name) => drawShape(name)),
  ...Object.entries(on).flatMap(([shape, standing]) =>
    Object.entries(standing).map(([name, icon]) => ({ names: [name], ...drawShape(shape, icon) })),
  ),
  ...[...namesOf].map(([icon, names]) => drawIcon(icon, names)),
].sort((a, b) => b.height - a.height);

// Rows from the highest to the lowest, with room around each so that neighbours never shine in. The smallest copy
// of a sheet melts 4 x 4 pixels into one, so every place is a multiple of that.
const room = (pixels) => Math.ceil(pixels / Gutter) * Gutter + Gutter;

function place(sprites) {
  let x = Gutter;
  let y = Gutter;
  let rowHeight = 0;
  for (const sprite of sprites) {
    if (x + sprite.width + Gutter > Width) {
      x = Gutter;
      y += room(rowHeight);
      rowHeight = 0;
    }
    Object.assign(sprite, { x, y });
    x += room(sprite.width);
    rowHeight = Math.max(rowHeight, sprite.height);
  }
  return y + room(rowHeight);
}

function drawSheet(sprites, colorType) {
  const sheet = new PNG({ width: Width, height: place(sprites) });
  sheet.data.fill(255);
  for (let i = 3; i < sheet.data.length; i += 4) sheet.data[i] = 0;
  for (const { x, y, width, height, pixels } of sprites) {
    for (let i = 0; i < width * height; ++i) {
      const alpha = pixels[4 * i + 3];
      if (!alpha) continue;  // stays white, so that smoothing leaves no dark rim
      const to = 4 * ((y + Math.floor(i / width)) * Width + x + (i % width));
      for (let c = 0; c < 3; ++c) sheet.data[to + c] = Math.round((pixels[4 * i + c] * 255) / alpha);
      sheet.data[to + 3] = alpha;
    }
  }
  return PNG.sync.write(sheet, { colorType, filterType: RowAbove });
}

const isWhite = ({ pixels }) => pixels.every((part, i) => part === pixels[i | 3]);
for (const sprite of sprites) sprite.sheet = isWhite(sprite) ? 'white' : 'colored';

const GreyWithAlpha = 4;
const ColorWithAlpha = 6;
const sheets = {
  white: drawSheet(sprites.filter(({ sheet }) => sheet === 'white'), GreyWithAlpha),
  colored: drawSheet(sprites.filter(({ sheet }) => sheet === 'colored'), ColorWithAlpha),
};

const list = sprites
  .flatMap(({ names, sheet, x, y, width, height, border }) =>
    names.map((name) => ({ name, sheet, x, y, width, height, border })),
  )
  .sort((a, b) => (b.name === 'missing') - (a.name === 'missing') || (a.name < b.name ? -1 : 1));
const twice = list.find(({ name }, i) => name === list[i + 1]?.name);
if (twice) throw new Error(`two sprites are called "${twice.name}"`);

const folder = process.argv[2];
mkdirSync(`${folder}/WindowSprites`, { recursive: true });
for (const name of drawingsIn('data/sprites/windows')) {
  const picture = new Resvg(readFileSync(`data/sprites/windows/${name}.svg`, 'utf8')).render();
  writeFileSync(`${folder}/WindowSprites/${name}.png`, picture.asPng());
}
for (const [name, bytes] of Object.entries(sheets)) writeFileSync(`${folder}/${name}.png`, bytes);
writeFileSync(`${folder}/icon.png`, new Resvg(readFileSync('data/icon.svg', 'utf8')).render().asPng());
writeFileSync(`${folder}/atlas.json`, `[\n${list.map((sprite) => JSON.stringify(sprite)).join(',\n')}\n]\n`);
