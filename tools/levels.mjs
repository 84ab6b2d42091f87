// What each level opens and what that costs, and what lies around because nothing wants it.
//   node tools/levels.mjs                   # a line for each level, its recipes below
//   node tools/levels.mjs MetalFoundation   # all that goes into one thing
// Minutes are those of workshops; hands, sea and islands give the rest, which is counted in pieces.
import { readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

const tables = join(dirname(fileURLToPath(import.meta.url)), '../data/tables');

function read(name) {
  const [head, ...rows] = readFileSync(join(tables, `${name}.tsv`), 'utf8').trimEnd().split('\n');
  const keys = head.split('\t');
  return rows.map((row) => Object.fromEntries(row.split('\t').map((value, i) => [keys[i], value])));
}

/// "Plank:4|Nails:2" as pairs.
const list = (text) =>
  (text || '').split('|').filter(Boolean).map((each) => {
    const [uid, count] = each.split(':');
    return [uid, Number(count)];
  });

const byHand = read('recipes');
const inWorkshops = read('station-recipes');
const upgrades = read('station-upgrades');
const makers = new Map();
const add = (uid, way) => makers.set(uid, [...(makers.get(uid) ?? []), way]);
for (const row of inWorkshops)
  for (const [uid, count] of list(row.Result))
    add(uid, { count, seconds: Number(row.BaseDuration), needs: list(row.Consume), by: row.Station });
for (const row of byHand)
  for (const [uid, count] of list(row.Result))
    add(uid, { count, seconds: Number(row.Time), needs: list(row.Ingredients), by: 'hand' });

const found = new Set();
for (const table of ['pickables', 'resources', 'trashes'])
  for (const row of read(table))
    for (const match of Object.values(row).join('|').matchAll(/([A-Z]\w+):\d/g)) found.add(match[1]);

/// What a thing costs when it is made in the way that takes workshops the least time. Found things take none.
const known = new Map();
function cost(uid, below = new Set()) {
  if (known.has(uid)) return known.get(uid);
  const ways = found.has(uid) || below.has(uid) ? [] : makers.get(uid) ?? [];
  let best = { seconds: ways.length ? Infinity : 0, raw: new Map([[uid, 1]]) };
  for (const way of ways) {
    const all = { seconds: way.seconds, raw: new Map() };
    for (const [need, count] of way.needs) {
      const part = cost(need, new Set([...below, uid]));
      all.seconds += count * part.seconds;
      for (const [raw, pieces] of part.raw) all.raw.set(raw, (all.raw.get(raw) ?? 0) + count * pieces);
    }
    all.seconds /= way.count;
    for (const [raw, pieces] of all.raw) all.raw.set(raw, pieces / way.count);
    if (all.seconds < best.seconds) best = all;
  }
  if (best.seconds === Infinity) best = { seconds: 0, raw: new Map([[uid, 1]]) };
  if (!below.size) known.set(uid, best);
  return best;
}

const minutes = (seconds) => (seconds / 60).toFixed(seconds < 600 ? 1 : 0);
const pieces = (raw) => [...raw].map(([uid, count]) => `${Math.ceil(count)} ${uid}`).join(', ');
const sum = (needs) => {
  const all = { seconds: 0, raw: new Map() };
  for (const [uid, count] of needs) {
    const part = cost(uid);
    all.seconds += count * part.seconds;
    for (const [raw, each] of part.raw) all.raw.set(raw, (all.raw.get(raw) ?? 0) + count * each);
  }
  return all;
};

const wanted = process.argv[2];
if (wanted) {
  const { seconds, raw } = cost(wanted);
  console.log(`${wanted}: ${minutes(seconds)} min, ${pieces(raw)}`);
  for (const way of makers.get(wanted) ?? [])
    console.log(`  ${way.by}, ${way.seconds} s for ${way.count}: ${way.needs.map((each) => each.join(' ')).join(', ')}`);
} else {
  const quests = read('quests');
  const levels = read('levels');
  for (const { Level, ForLevel } of levels) {
    const opened = byHand.filter((row) => row.IsVisible === 'true' && row.Level === Level);
    const begins = quests.filter((row) => new RegExp(`level\\.up${Level}(?!\\d)`).test(row.Conditions + row.EventStart));
    const islands = read('islands').filter((row) => row.NeedPlayerLevel === Level);
    console.log(
      `level ${Level}: ${ForLevel} experience, ${opened.length} recipes, ${begins.length} quests` +
        (islands.length ? `, islands ${islands.map((row) => row.Island).join(' ')}` : ''),
    );
    for (const row of opened) {
      const { seconds, raw } = sum(list(row.Ingredients));
      console.log(`  ${row.Uid} (${row.Kind}): ${minutes(seconds + Number(row.Time))} min, ${pieces(raw)}`);
    }
  }
  const uses = new Map();
  const use = (needs, by) => needs.forEach(([uid]) => uses.set(uid, (uses.get(uid) ?? new Set()).add(by)));
  for (const row of byHand) use(list(row.Ingredients), row.Uid);
  for (const row of inWorkshops) use(list(row.Consume), row.Uid);
  for (const row of upgrades) use(list(row.Ingredients), row.Station);
  const things = read('items').filter((row) => found.has(row.Uid) || makers.has(row.Uid));
  const isUsed = (row) => row.Use !== 'None' || Number(row['OnConsume.Health']) || Number(row['OnConsume.Hunger']) ||
    Number(row['OnConsume.Thirst']) || row['OnBuild.Element'];
  console.log(`wanted by nothing: ${things.filter((row) => !uses.has(row.Uid) && !isUsed(row)).map((row) => row.Uid).join(' ')}`);
  const few = things.filter((row) => found.has(row.Uid) && uses.has(row.Uid) && uses.get(row.Uid).size < 3);
  console.log(`by one or two: ${few.map((row) => `${row.Uid} (${[...uses.get(row.Uid)].join(' ')})`).join(', ')}`);
}
