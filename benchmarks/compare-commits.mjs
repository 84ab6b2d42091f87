// Compares how long a frame of each scene takes now and at an older commit. Both games run at once and take turns, so
// that whatever else the machine does slows both. The best turn counts, in processor time, or by the clock for large
// windows.
//   node benchmarks/compare-commits.mjs c60b0759              all scenes; builds both games first
//   node benchmarks/compare-commits.mjs c60b0759 empty 4K     those whose names have one of these words
import { execFileSync, spawn } from 'node:child_process';
import { existsSync, mkdirSync, readFileSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { resolve } from 'node:path';

const [commit, ...wanted] = process.argv.slice(2);
if (!commit) throw new Error('Beside which commit?');
const Turns = 6;
const Pictures = 60; // frames that the report `speed` plays
const TicksPerSecond = Number(execFileSync('getconf', ['CLK_TCK']));

/// Houses of two storeys, ten floors wide: each floor with a wall, a floor above and something to stand on it.
function houses(pieces) {
  const lines = [];
  for (let floor = 0; lines.length < pieces; ++floor) {
    const x = 1.5 * ((floor % 10) - 4);
    const z = 1.5 * (Math.floor(floor / 10) + 4);
    lines.push(
      `build WoodenFoundation ${x} ${z}`,
      floor % 2 ? `build WoodenWall ${x + 0.65} ${z}` : `build WoodenWindow ${x} ${z - 0.65} 90`,
      `build WoodenFoundation ${x} ${z} 0 2`,
      `build ${floor % 3 ? 'FlowerPot' : 'BigChest'} ${x} ${z}`,
    );
  }
  return lines.slice(0, pieces);
}

const Start = ['scene Game', 'wait 3', 'taught 1', 'hour 12'];
// Draws the world as small as a slow machine would. An older game may not know this command.
const Reduced = (rows) => `world ${480 / rows}`;
const Scenes = {
  'the empty dove at noon': [],
  'a lived-in dove of 264 pieces': houses(264),
  "a stranger's dove with a fight": ['board 1', 'wait 1', 'stranger 5 FurHat Club 1 5', 'hold W 1'],
  'the settings over the world': ['key P'],
  'the backpack': ['key B'],
  'the empty dove at 1920 x 1080': ['size 1920 1080', Reduced(1080)],
  'the empty dove at 3840 x 2160 (4K)': ['size 3840 2160', Reduced(2160)],
};

/// A game that plays what it is told, line by line, and stands still in between.
class Game {
  constructor(folder, isByClock) {
    this.isByClock = isByClock;
    const environment = { ...process.env, SDL_VIDEODRIVER: 'offscreen', SDL_AUDIODRIVER: 'dummy' };
    environment.LP_NUM_THREADS = isByClock ? `${availableParallelism()}` : '1';
    this.process = spawn('build/play/poldra', ['--offscreen', '--script', '-'], { cwd: folder, env: environment });
    this.process.stdout.on('data', (data) => this.hear(String(data)));
    this.process.stderr.resume();
    this.process.on('exit', () => this.hear('(over)\n> '));
    this.told = '';
    this.isReady = new Promise((ready) => (this.ready = ready));
  }
  hear(text) {
    this.told += text;
    if (this.told.endsWith('> ')) this.ready(this.told.slice(0, -2));
  }
  async play(line) {
    await this.isReady;
    this.told = '';
    this.isReady = new Promise((ready) => (this.ready = ready));
    this.process.stdin.write(`${line}\n`);
    return this.isReady;
  }
  /// The milliseconds that the game has worked: processor time of all its threads, or the time by the clock.
  worked() {
    if (this.isByClock) return performance.now();
    const fields = readFileSync(`/proc/${this.process.pid}/stat`, 'utf8').split(') ')[1].split(' ');
    return ((Number(fields[11]) + Number(fields[12])) * 1000) / TicksPerSecond;
  }
  async measure() {
    const before = this.worked();
    await this.play('print speed');
    return (this.worked() - before) / Pictures;
  }
  end() {
    this.process.stdin.end();
  }
}

function build(folder, ...options) {
  const run = (...command) => execFileSync(command[0], command.slice(1), { cwd: folder, stdio: ['ignore', 'ignore', 'inherit'] });
  run('cmake', '--preset', 'play', ...options);
  run('cmake', '--build', '--preset', 'play', '--target', 'poldra', 'made');
}

/// The folder of the older game.
function older() {
  const hash = execFileSync('git', ['rev-parse', '--short', commit], { encoding: 'utf8' }).trim();
  const folder = resolve('build/beside', hash);
  if (!existsSync(folder)) {
    mkdirSync(folder, { recursive: true });
    execFileSync('tar', ['-x', '-C', folder], { input: execFileSync('git', ['archive', hash], { maxBuffer: 2 ** 30 }) });
  }
  return folder;
}

const folders = [older(), '.'];
build('.');
// Both by the same compiler, which may be newer than the older game.
const [compiler] = readFileSync('build/play/CMakeCache.txt', 'utf8').match(/^CMAKE_CXX_COMPILER:.*/m);
build(folders[0], '--fresh', `-D${compiler}`, '-DCMAKE_CXX_FLAGS=-w -Wno-strict-primary-template-shadow');
console.log(`${'ms a picture'.padEnd(36)} ${commit.padStart(9)}  now`);
for (const [name, lines] of Object.entries(Scenes)) {
  if (wanted.length && !wanted.some((word) => name.includes(word))) continue;
  const isByClock = lines.some((line) => line.startsWith('size '));
  const games = folders.map((folder) => new Game(folder, isByClock));
  const best = [Infinity, Infinity];
  for (const game of games) for (const line of [...Start, ...lines, 'print speed']) await game.play(line);
  for (let turn = 0; turn < Turns; ++turn)
    for (const [index, game] of games.entries()) best[index] = Math.min(best[index], await game.measure());
  for (const game of games) game.end();
  console.log(`${name.padEnd(36)} ${best.map((time) => time.toFixed(0).padStart(7)).join('  ')}`);
}
