import { Block, Rate } from './recording.mjs';

// Each sample takes 4 bits, a step from the one before. How wide the steps are follows the sound. Blocks begin
// anew with a whole sample. The loudspeaker's library knows this as IMA ADPCM.
const Widths = [
  7, 8, 9, 10, 11, 12, 13, 14, 16, 17, 19, 21, 23, 25, 28, 31, 34, 37, 41, 45, 50, 55, 60, 66, 73, 80, 88, 97, 107, 118, 130, 143, 157, 173,
  190, 209, 230, 253, 279, 307, 337, 371, 408, 449, 494, 544, 598, 658, 724, 796, 876, 963, 1060, 1166, 1282, 1411, 1552, 1707, 1878, 2066,
  2272, 2499, 2749, 3024, 3327, 3660, 4026, 4428, 4871, 5358, 5894, 6484, 7132, 7845, 8630, 9493, 10442, 11487, 12635, 13899, 15289, 16818,
  18500, 20350, 22385, 24623, 27086, 29794, 32767,
];
const Changes = [-1, -1, -1, -1, 2, 4, 6, 8];
const BlockBytes = 4 + (Block - 1) / 2;

/// What the player of the file will hear after each step, so that errors don't add up.
class Packer {
  constructor() {
    this.heard = 0;
    this.width = 0;
  }

  step(sample) {
    const width = Widths[this.width];
    const way = sample - this.heard;
    const size = Math.min(7, Math.floor((4 * Math.abs(way)) / width));
    let moved = width >> 3;
    for (let bit = 0; bit < 3; ++bit) if (size & (4 >> bit)) moved += width >> bit;
    this.heard = Math.max(-32768, Math.min(32767, this.heard + (way < 0 ? -moved : moved)));
    this.width = Math.max(0, Math.min(88, this.width + Changes[size]));
    return way < 0 ? size | 8 : size;
  }
}

/// The channels of a block take turns, 8 samples each.
function pack(channels) {
  const packers = channels.map(() => new Packer());
  const size = BlockBytes * channels.length;
  const data = Buffer.alloc((size * channels[0].length) / Block);
  for (let start = 0, block = 0; start < channels[0].length; start += Block, block += size) {
    channels.forEach((channel, side) => {
      const packer = packers[side];
      packer.heard = channel[start];
      data.writeInt16LE(packer.heard, block + 4 * side);
      data[block + 4 * side + 2] = packer.width;
      for (let i = 0; i < Block - 1; i += 2) {
        const turn = (i >> 3) * channels.length + side;
        const place = block + 4 * channels.length + 4 * turn + ((i & 7) >> 1);
        data[place] = packer.step(channel[start + i + 1]) | (packer.step(channel[start + i + 2]) << 4);
      }
    });
  }
  return data;
}

function toWhole(samples) {
  const whole = new Int16Array(samples.length);
  for (let i = 0; i < samples.length; ++i) whole[i] = Math.round(32767 * samples[i]);
  return whole;
}

/// A WAV file with one channel when both are equal. Samples go from -1 to 1.
export function toWav([left, right]) {
  const channels = (left.every((value, i) => value === right[i]) ? [left] : [left, right]).map(toWhole);
  const data = pack(channels);
  const head = Buffer.alloc(60);
  head.write('RIFF', 0);
  head.writeUInt32LE(head.length + data.length - 8, 4);
  head.write('WAVEfmt ', 8);
  head.writeUInt32LE(20, 16);
  head.writeUInt16LE(0x11, 20);
  head.writeUInt16LE(channels.length, 22);
  head.writeUInt32LE(Rate, 24);
  head.writeUInt32LE(Math.round((Rate * channels.length * BlockBytes) / Block), 28);
  head.writeUInt16LE(BlockBytes * channels.length, 32);
  head.writeUInt16LE(4, 34);
  head.writeUInt16LE(2, 36);
  head.writeUInt16LE(Block, 38);
  head.write('fact', 40);
  head.writeUInt32LE(4, 44);
  head.writeUInt32LE(left.length, 48);
  head.write('data', 52);
  head.writeUInt32LE(data.length, 56);
  return Buffer.concat([head, data]);
}
