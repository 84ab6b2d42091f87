// A fuzz test, which plays at random and looks for what goes wrong: an exception, a crash, a thing that is lost.
//   node tools/random-player.mjs --game build/play/poldra --minutes 60 --folder /tmp/found
//   node tools/random-player.mjs --game build/play/poldra 17 18
// Every seed is a play script, and the same one each time. One that fails is shortened as far as it still fails
// in the same way; --folder keeps what is left, for anybody to run with `./play --script`.
import { spawnSync } from 'node:child_process';
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { parseArgs } from 'node:util';

const { values: flags, positionals } = parseArgs({
  allowPositionals: true,
  options: { game: { type: 'string' }, minutes: { type: 'string' }, folder: { type: 'string' } },
});

/// The same numbers for the same seed, 0 to 1.
function dice(seed) {
  let state = seed * 2654435761;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}

const Keys = ['W', 'A', 'S', 'D', 'Space', 'W+Space', 'S+D', 'W+A'];
const Buttons = ['B', 'C', 'M', 'P', 'F', 'R', 'V', 'E', 'X', '1', '2', 'Escape', 'Return', 'Left Alt', 'Backspace'];
const NotCarried = ['', 'Nothing', 'Dublon', 'DiaryRecord'];  // a page goes into the diary as soon as it is touched
const Things = readFileSync('data/tables/items.tsv', 'utf8').split('\n').slice(1).map((row) => row.split('\t')[0]).filter((uid) => !NotCarried.includes(uid));
const Furniture = ['Campfire', 'Bed', 'Lantern', 'Torchlight'];

// Where cells are on a screen of 1080 x 720: those of the pockets, of belt, clothes and figure beside them, or of a
// box.
const rows = (columns, rows) => rows.flatMap((y) => columns.map((x) => [x, y]));
const Pockets = rows([113, 197, 286, 373, 459], [230, 324]);
const Cells = [
  ...Pockets,
  ...rows([599, 986], [230, 333, 435, 535]),
  [791, 400],
];
const CellsWithBox = [...Pockets, ...rows([623, 708, 791, 876, 960], [248, 332])];
const CellsWithChest = [...Pockets, ...rows([617, 701, 784, 869, 953], [223, 307, 391])];
const CellsInPlace = 'size 1080 720';

const Workshops = readFileSync('data/tables/stations.tsv', 'utf8').split('\n').slice(1).map((row) => row.split('\t')[0]).filter(Boolean);

function write(seed) {
  const roll = dice(seed);
  const number = (from, to) => from + Math.floor(roll() * (to - from + 1));
  const part = (from, to) => (from + roll() * (to - from)).toFixed(1);
  const one = (list) => list[number(0, list.length - 1)];
  const times = (count, make) => Array.from({ length: count }, make).flat();
  const point = () => `${number(0, 1079)} ${number(0, 719)}`;

  const anything = () =>
    one([
      () => `hold ${one(Keys)} ${part(0.1, 2)}`,
      () => `hold ${one(Keys)} ${part(0.1, 2)}`,
      () => `mouse ${number(-900, 900)} ${number(-300, 300)}`,
      () => `key "${one(Buttons)}"`,
      () => `key "${one(Buttons)}"`,
      () => `tap ${point()}`,
      () => `tap ${point()}`,
      () => `tap ${one(Cells).join(' ')}`,
      () => `slide ${point()} ${point()}`,
      () => `slide ${one(Cells).join(' ')} ${point()}`,
      () => `size ${number(480, 1600)} ${number(320, 1000)}`,
      () => `wait ${part(0, 3)}`,
      () => `network ${one(['On', 'Off'])}`,
      () => `away ${number(1, 4000)}`,
    ])();

  // What each part of a life begins with: only here it is sure that the play screen is there.
  const give = () => `give ${one(Things)} ${number(1, 12)}`;
  const free = ['0 1.5', '0 3', '1.5 0', '1.5 1.5', '1.5 3', '3 0', '3 1.5'];  // of the first dove
  const build = (uid = one(Furniture)) =>
    free.length ? [`build ${uid} ${free.splice(number(0, free.length - 1), 1)}`] : [];
  // One entry, so that no part of it is left out alone: a scene that is left in another way saves nothing.
  const sail = (how = 'restart') => [`${how}\nscene Game\nwait 1`, ...times(number(0, 4), give), ...times(number(0, 1), () => build())];

  let hasWorkshops = false;
  const workshops = () => (hasWorkshops ? [] : ((hasWorkshops = true), ['taught 1\nworkshops\nrich 20 500']));
  const freely = () => times(number(10, 40), anything);
  let hasPaid = false;
  const parts = [
    freely,
    freely,
    freely,
    // Whoever only moves things about loses none. Lessons would go on, with their gifts, once the window is closed.
    () => [
      `${CellsInPlace}\ntaught 1\ninventory InventoryInfoNEW\nwait 0.5`,
      'count',
      ...times(number(2, 12), () => `slide ${one(Cells).join(' ')} ${one(Cells).join(' ')}`),
      'same',
      'key Escape',
      'same',
    ],
    () => [
      `box ${seed}${number(0, 99)}`,
      ...times(number(1, 5), (_, cell) => `put Loot ${cell} ${one(['Plank', 'Rope', 'Coconut', 'Fur'])} ${number(1, 9)}`),
      `${CellsInPlace}\ntaught 1\ninventory DropContainer\nwait 0.5`,
      'count',
      ...times(number(2, 12), () => `slide ${one(CellsWithBox).join(' ')} ${one(CellsWithBox).join(' ')}`),
      'same',
    ],
    // Pockets and chests are stored apart, yet a power cut finds each thing in one of them.
    () => [
      [CellsInPlace, ...build('SmallChest'), 'away 1', 'station SmallChest', 'wait 0.5'].join('\n'),
      'count',
      ...times(number(1, 8), () => `slide ${one(CellsWithChest).join(' ')} ${one(CellsWithChest).join(' ')}`),
      ...times(number(0, 2), () => `slide ${one(['676 647 676 648', '914 647 914 648'])}`),
      'kill\nscene Game',
      'same',
    ],
    () => [
      ...workshops(),
      ...times(number(2, 8), () => [
        `station ${one(Workshops)}\nwait 0.5`,
        ...times(number(2, 10), () => `tap ${number(30, 1050)} ${number(130, 690)}`),
        'key Escape',
      ]),
      'away 1',
      `${one(['kill', 'restart -90000', 'restart 2600000'])}\nscene Game\nwait 1`,
      ...freely(),
    ],
    // Ashore, in the first bunker or on the dove of a stranger; armed, for nobody there is pleased.
    () => [
      'taught 1',
      `give ${one(['Machete', 'BigAxe', 'StonePickaxe', 'Pistol'])}`,
      one([`visit ${number(1, 26)}`, 'visit 3\nhappen repair.Bunker1\nwait 4', 'board 1']),
      ...freely(),
      one(['home', 'kill\nscene Game', 'restart\nscene Game']),
      ...freely(),
    ],
    // Whatever the store says, and whenever the power goes, who has paid has it once.
    () => [
      ((hasPaid = true), [
        'purse',
        ...times(number(1, 4), () => {
          const product = one(['nuclear_coins_0050', 'nuclear_coins_0125', 'nuclear_coins_0250']);
          return `pay ${product} ${one(['Agree', 'Agree', 'Postpone', 'Refuse', 'Fail', 'Silent'])}\nwait ${part(0, 0.5)}`;
        }),
        `${one(['kill', 'restart'])}\nscene Game\nwait ${part(0, 9)}`,
        `${one(['kill', 'restart'])}\nscene Game\nwait 45`,
        'purse',
      ]).join('\n'),
    ],
    // A film opens the box for whoever sees it to the end, and for nobody else. Buyers aren't asked to.
    () => {
      if (hasPaid) return freely();
      const conduct = one(['Agree', 'Refuse', 'Fail']);
      return [
        [
          'home\nrestart\nscene Game\nwait 1\ntaught 1\nwait 1\nloot LockedCrate\nwait 3.3',
          `service Video ${conduct}\npress "Buttons/Film"\nwait 1`,
          `expect ${conduct === 'Agree' ? 'no ' : ''}"Buttons/Film"`,
          'service Video Ask\nkey Escape\nwait 1',
        ].join('\n'),
        ...freely(),
      ];
    },
    () => ['count', `restart ${one([0, 5, -90000, 2600000])}\nscene Game`, 'same'],
    () => ['away 1\ncount', 'kill\nscene Game', 'same'],
  ];
  const lines = times(number(2, 4), () => [...sail(), ...one(parts)()]);
  return [`time 20x`, `size ${one(['1080 720', '1920 1080', '800 600'])}`, ...lines];
}

const folder = flags.folder ?? mkdtempSync(join(tmpdir(), 'random-player-'));
mkdirSync(folder, { recursive: true });

/// Plays the lines, and answers what went wrong, without the place in the script. Null when all went well.
function fault(lines, file) {
  writeFileSync(file, `${lines.join('\n')}\n`);
  const run = spawnSync(flags.game, ['--offscreen', '--script', file], { encoding: 'utf8', timeout: 300_000 });
  const isOver = /expected the (game to go on, found it over|scene Game, found GameOver)/.test(run.stderr);
  const isHeld = run.stderr.includes('found a window that waits to be read');
  if (run.status === 0 || isOver || isHeld) return null;  // a player may quit, die, or have a full backpack
  const told = run.stderr.trim().split('\n');
  const why = told.findLast((line) => line.includes(`${file}:`)) ?? told.find((line) => /ERROR|error/.test(line));
  return (why ?? `${run.error?.code ?? run.signal ?? run.status}`).replace(/^.*\.play:(\d+:)? /, '');
}

/// The same for all faults that differ only in numbers or in the things that were lost.
const kind = (fault) => fault?.replace(/"[^"]+" (missing|too many)/g, '"…" $1').replace(/\d+/g, '0');

/// Whether nothing between a count and the next `same` gives or takes by itself.
function isFair(lines) {
  let counted = false;
  for (const line of lines.join('\n').split('\n')) {
    if (line === 'same' && !counted) return false;
    if (/^(give|put|build|box|tap|hold|mouse|key (?!Escape)|away|network)/.test(line)) counted = false;
    if (line === 'count') counted = true;
  }
  return true;
}

/// Leaves out ever smaller parts as long as it fails in the same way.
function shorten(lines, first, file) {
  for (let size = Math.ceil(lines.length / 2); size >= 1; size = size === 1 ? 0 : Math.ceil(size / 2)) {
    for (let at = 0; at < lines.length; ) {
      const shorter = [...lines.slice(0, at), ...lines.slice(at + size)];
      if (isFair(shorter) && kind(fault(shorter, file)) === kind(first)) lines = shorter;
      else at += size;
    }
  }
  return lines;
}

const until = Date.now() + 60_000 * Number(flags.minutes ?? 0);
const known = new Set();
let failed = 0;

function play(seed) {
  const file = join(folder, `${seed}.play`);
  const lines = write(seed);
  const first = fault(lines, file);
  if (first && !known.has(kind(first))) {
    known.add(kind(first));
    const short = shorten(lines, first, join(folder, 'shorter.play'));
    writeFileSync(file, `# Seed ${seed}: ${first}\n${short.join('\n')}\n`);
    console.log(`seed ${seed}: ${first}\n${short.map((line) => `  ${line}`).join('\n')}`);
  } else {
    rmSync(file);
  }
  rmSync(join(folder, 'shorter.play'), { force: true });
  failed += first !== null;
}

for (const seed of positionals) play(Number(seed));
for (let seed = Date.now() % 1e9; Date.now() < until; ++seed) play(seed);
if (!flags.folder) rmSync(folder, { recursive: true });
process.exit(failed ? 1 : 0);
