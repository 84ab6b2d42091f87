export const Rate = 44100;
/// Every recording is a multiple of so many samples long, which is a block of the WAV file.
export const Block = 505;

/// Stops with what was expected in a recipe and what stands there.
export function refuse(expected, found) {
  throw new Error(`expected ${expected}, found ${JSON.stringify(found)}`);
}

/// Refuses keys that nothing reads, such as misspelt ones.
export function expectKeys(record, keys) {
  const found = Object.keys(record).find((key) => !keys.split(' ').includes(key));
  if (found) refuse(`only the keys ${keys}`, found);
}

/// A random generator that gives the same numbers for the same text, so that each build makes the same sounds.
export function randomFrom(text) {
  let state = [...text].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) | 0, 7);
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296;
  };
}

/// Two channels of a fixed length. In a loop, what sounds on past the end goes on at the start, so the seam
/// can't be heard.
export class Recording {
  constructor(seconds, loop) {
    this.loop = loop;
    this.length = Block * Math.round((seconds * Rate) / Block);
    this.channels = [new Float32Array(this.length), new Float32Array(this.length)];
  }

  /// `pan` goes from -1, left, to 1, right.
  add(samples, second, volume = 1, pan = 0) {
    const start = Math.round(second * Rate);
    this.channels.forEach((channel, side) => {
      const gain = volume * Math.min(1, side ? 1 + pan : 1 - pan);
      let at = this.loop ? start % this.length : start;
      for (let i = 0; i < samples.length; ++i) {
        if (at === this.length) {
          if (!this.loop) break;
          at = 0;
        }
        channel[at++] += gain * samples[i];
      }
    });
  }

  /// The echo of a room: eight delays that feed each other, each losing its high tones with every round.
  addRoom(amount) {
    const delays = [1433, 1601, 1867, 2053, 2251, 2399, 2617, 2903].map((length) => new Float32Array(length));
    const soft = new Float32Array(8);
    const places = new Int32Array(8);
    const [left, right] = this.channels.map((channel) => channel.slice());
    // The end of a loop still rings when it starts again, so its last seconds are played first.
    for (let moment = this.loop ? -Math.min(this.length, 4 * Rate) : 0; moment < this.length; ++moment) {
      const i = moment < 0 ? moment + this.length : moment;
      let sum = 0;
      for (let d = 0; d < 8; ++d) {
        soft[d] += 0.55 * (delays[d][places[d]] - soft[d]);
        sum += soft[d];
      }
      for (let d = 0; d < 8; ++d) {
        delays[d][places[d]] = (d & 1 ? right[i] : left[i]) + 0.84 * (soft[d] - sum / 4);
        if (++places[d] === delays[d].length) places[d] = 0;
      }
      if (moment < 0) continue;
      this.channels[0][i] += amount * (soft[0] + soft[2] - soft[4] - soft[6]);
      this.channels[1][i] += amount * (soft[1] + soft[3] - soft[5] - soft[7]);
    }
  }

  /// Whatever still sounds at the end dies away instead of breaking off.
  fadeOut() {
    const steps = Math.min(this.length, 0.05 * Rate);
    for (const channel of this.channels) {
      for (let i = 1; i <= steps; ++i) channel[this.length - i] *= (i - 1) / steps;
    }
  }
}
