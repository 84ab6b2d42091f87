// Shows the pictures of items on their cells, 48 pixels wide: node tools/page.mjs FOLDER PAGE.png
// With their names and twice as large: node tools/page.mjs FOLDER PAGE.png names
// Some of them in both sizes: node tools/page.mjs FOLDER PAGE.png Log Plank
// FOLDER is where the build or `poldra-pictures` put them.
import { Resvg } from '@resvg/resvg-js';
import { readFileSync, writeFileSync } from 'node:fs';
import { PNG } from 'pngjs';

const [made, page, ...wanted] = process.argv.slice(2);
const isNamed = wanted.length > 0;
const isAll = !isNamed || wanted[0] === 'names';

const sheets = new Map(JSON.parse(readFileSync(`${made}/items.json`, 'utf8')).map(({ name, sheet }) => [name, sheet]));

// Every pixel is the mean of those that it covers, as the graphics card shows it.
function shrink(file, side) {
  const picture = PNG.sync.read(readFileSync(file));
  const small = new PNG({ width: side, height: side });
  const scale = picture.width / side;
  for (let to = 0; to < side * side; ++to) {
    const left = (to % side) * scale;
    const top = Math.floor(to / side) * scale;
    const sum = [0, 0, 0, 0];
    let weight = 0;
    for (let v = Math.floor(top); v < top + scale; ++v) {
      for (let u = Math.floor(left); u < left + scale; ++u) {
        const part =
          (Math.min(u + 1, left + scale) - Math.max(u, left)) * (Math.min(v + 1, top + scale) - Math.max(v, top));
        const pixel = picture.data.subarray(4 * (v * picture.width + u));
        for (let c = 0; c < 3; ++c) sum[c] += part * pixel[c] * pixel[3];
        sum[3] += part * pixel[3];
        weight += part;
      }
    }
    for (let c = 0; c < 3; ++c) small.data[4 * to + c] = sum[3] ? sum[c] / sum[3] : 0;
    small.data[4 * to + 3] = sum[3] / weight;
  }
  return `data:image/png;base64,${PNG.sync.write(small).toString('base64')}`;
}

const [head, ...rows] = readFileSync('data/tables/items.tsv', 'utf8').trimEnd().split('\n').map((row) => row.split('\t'));
const background = head.indexOf('BackgroundIcon');
const cellOf = (name) => `data:image/svg+xml;base64,${readFileSync(`data/sprites/${name}.svg`).toString('base64')}`;

const sides = !isNamed ? [48] : isAll ? [96] : [48, 128];
const cells = sides.map((side) => side * 1.4);
const columns = isAll ? (isNamed ? 14 : 20) : 5;
const step = { x: cells.reduce((sum, cell) => sum + cell + 4, 6), y: Math.max(...cells) + (isNamed ? 24 : 6) };

function show(row, x, y) {
  const sheet = sheets.get(`Items/${row[0]}`);
  const pictures = cells.map((cell, i) => {
    const left = x + cells.slice(0, i).reduce((sum, before) => sum + before + 4, 0);
    const gap = (cell - sides[i]) / 2;
    return `<image x="${left}" y="${y}" width="${cell}" height="${cell}" href="${cellOf(row[background])}"/>${
      sheet
        ? `<image x="${Math.round(left + gap)}" y="${Math.round(y + gap)}" width="${sides[i]}" height="${sides[i]}" href="${shrink(`${made}/sheets/${sheet}.png`, sides[i])}"/>`
        : ''
    }`;
  });
  const name = isNamed ? `<text x="${x}" y="${y + step.y - 11}">${row[0]}</text>` : '';
  return pictures.join('') + name;
}

const shown = rows.filter(([uid]) => isAll || wanted.includes(uid));
const drawn = shown.map((row, i) => show(row, 6 + (i % columns) * step.x, 6 + Math.floor(i / columns) * step.y));
const width = 6 + Math.min(columns, shown.length) * step.x;
const height = 6 + Math.ceil(shown.length / columns) * step.y;
const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" font-family="Manrope" font-size="13" fill="#f6f1e6">
  <rect width="100%" height="100%" fill="#173a49"/>${drawn.join('\n')}</svg>`;
writeFileSync(page, new Resvg(svg).render().asPng());
