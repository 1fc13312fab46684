import { Unzlib } from 'fflate';

/** Rows of pixels. Each pixel takes `bytes` bytes: red, green, blue and perhaps opacity. */
export type Pixels = { width: number; height: number; bytes: number; data: Uint8Array };

/**
 * Yields to the event loop between the steps of a long job, so that the screen stays responsive.
 */
export const yieldToEventLoop = () => new Promise((resolve) => setTimeout(resolve));

const PACKED = 64 * 1024;
const ROWS = 64;

/** Decodes a PNG as phones write them: eight bits for each channel, not interlaced. */
export async function readPng(file: Uint8Array): Promise<Pixels> {
  const view = new DataView(file.buffer, file.byteOffset, file.byteLength);
  const [width, height] = [view.getUint32(16), view.getUint32(20)];
  const [depth, colours, interlaced] = [file[24], file[25], file[28]];
  const bytes = { 2: 3, 6: 4 }[colours];
  if (depth !== 8 || interlaced || !bytes) throw new Error('Unknown kind of PNG');

  const rowLength = width * bytes;
  const rows = new Uint8Array(height * (rowLength + 1));
  let filled = 0;
  const unpack = new Unzlib((part) => {
    rows.set(part, filled);
    filled += part.length;
  });
  for (const part of imageParts(file, view)) {
    for (let start = 0; start < part.length; start += PACKED) {
      unpack.push(part.subarray(start, start + PACKED));
      await yieldToEventLoop();
    }
  }

  const data = new Uint8Array(height * rowLength);
  for (let row = 0; row < height; row += 1) {
    unfilter(rows, row * (rowLength + 1), data, row * rowLength, rowLength, bytes);
    if (row % ROWS === 0) await yieldToEventLoop();
  }
  return { width, height, bytes, data };
}

/** The compressed pixels, from all IDAT chunks of the file. */
function* imageParts(file: Uint8Array, view: DataView) {
  const IDAT = 0x49444154;
  for (let at = 8; at + 8 <= file.length; at += view.getUint32(at) + 12) {
    if (view.getUint32(at + 4) === IDAT) yield file.subarray(at + 8, at + 8 + view.getUint32(at));
  }
}

/**
 * Reverses PNG's row filters (Sub, Up, Average, Paeth). Plain loops, because they run a million
 * times, and the phones' JavaScript engine has no JIT compiler.
 */
function unfilter(
  from: Uint8Array,
  start: number,
  to: Uint8Array,
  first: number,
  length: number,
  bytes: number,
) {
  const filter = from[start];
  const end = first + length;
  let next = start + 1;
  if (filter === 0) {
    to.set(from.subarray(next, next + length), first);
    return;
  }
  for (let at = first; at < end; at += 1, next += 1) {
    const left = at < first + bytes ? 0 : to[at - bytes];
    const above = first === 0 ? 0 : to[at - length];
    if (filter === 1) to[at] = from[next] + left;
    else if (filter === 2) to[at] = from[next] + above;
    else if (filter === 3) to[at] = from[next] + ((left + above) >> 1);
    else {
      const corner = first === 0 || at < first + bytes ? 0 : to[at - length - bytes];
      to[at] = from[next] + nearest(left, above, corner);
    }
  }
}

/** The Paeth predictor. */
function nearest(left: number, above: number, corner: number) {
  const toLeft = above > corner ? above - corner : corner - above;
  const toAbove = left > corner ? left - corner : corner - left;
  const slope = left + above - corner - corner;
  const toCorner = slope < 0 ? -slope : slope;
  if (toLeft <= toAbove && toLeft <= toCorner) return left;
  return toAbove <= toCorner ? above : corner;
}
