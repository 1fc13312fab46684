import { zlibSync } from 'fflate';

import { readPng, type Pixels } from './png';
import { detectRed } from './red-ink';

type Colour = [red: number, green: number, blue: number];

const [WIDTH, HEIGHT] = [500, 700];
const white: Colour = [244, 243, 238];

/** A page of paper in this colour; `draw` puts ink on it. */
function page(paper: Colour, draw: (dot: typeof put) => void = () => {}): Pixels {
  const data = new Uint8Array(WIDTH * HEIGHT * 3);
  for (let at = 0; at < data.length; at += 3) data.set(paper, at);
  function put(x: number, y: number, ink: Colour, strength = 1) {
    const at = (Math.round(y) * WIDTH + Math.round(x)) * 3;
    ink.forEach((value, index) => {
      data[at + index] = data[at + index] * (1 - strength) + value * strength;
    });
  }
  draw(put);
  return { width: WIDTH, height: HEIGHT, bytes: 3, data };
}

type Put = (x: number, y: number, ink: Colour, strength?: number) => void;

/** Writes six zeros in strokes under a millimetre wide, as a pen leaves them on an A4 page. */
const write = (ink: Colour, strength?: number) => (put: Put) => {
  for (let digit = 0; digit < 6; digit += 1) {
    for (let turn = 0; turn < 40; turn += 1) {
      const angle = (turn / 40) * 2 * Math.PI;
      const [x, y] = [340 + digit * 11 + 4 * Math.cos(angle), 60 + 7 * Math.sin(angle)];
      put(x, y, ink, strength);
      put(x + 1, y, ink, (strength ?? 1) / 2);
    }
  }
};

const fill = (ink: Colour, size: number) => (put: Put) => {
  for (let y = 0; y < size; y += 1) for (let x = 0; x < size; x += 1) put(100 + x, 100 + y, ink);
};

/** Single reddish pixels along a printed line, as a camera sees the edges of black letters. */
const fringes = (put: Put) => {
  for (let x = 20; x < 480; x += 17) put(x, 300, [150, 90, 95]);
};

beforeEach(() => jest.useRealTimers());

test.each([
  ['a serial number in red ink', page(white, write([200, 30, 40])), true],
  ['in pale red ink', page(white, write([205, 60, 70], 0.8)), true],
  ['in red ink in a shadow', page([120, 118, 112], write([105, 22, 28])), true],
  ['in red on yellowed paper', page([232, 214, 178], write([190, 40, 40])), true],
  ['in red by lamplight', page([225, 130, 120], write([190, 25, 30])), true],
  ['in blue ink', page(white, write([40, 60, 170])), false],
  ['in black ink', page(white, write([40, 38, 42])), false],
  ['in black by lamplight', page([225, 130, 120], write([50, 30, 30])), false],
  ['a filled red stamp', page(white, fill([200, 40, 40], 60)), false],
  ['the coloured edges of black print', page(white, fringes), false],
  ['an empty page', page(white), false],
])('only a serial number written in red ink is detected: %s', async (_, picture, found) => {
  expect(await detectRed(picture)).toEqual({ redStrokeFound: found });
});

test('only the part asked for is looked at', async () => {
  const picture = page(white, write([200, 30, 40]));
  const lowerHalf = { xPercent: 0, yPercent: 0.5, widthPercent: 1, heightPercent: 0.5 };
  expect(await detectRed(picture, { roi: lowerHalf })).toEqual({ redStrokeFound: false });
});

/** Encodes a PNG whose rows use the format's five filter types in turn. */
function pngOf({ width, height, data }: Pixels): Uint8Array {
  const length = width * 3;
  const rows = new Uint8Array(height * (length + 1));
  for (let y = 0; y < height; y += 1) {
    const filter = y % 5;
    rows[y * (length + 1)] = filter;
    for (let index = 0; index < length; index += 1) {
      const at = y * length + index;
      const left = index < 3 ? 0 : data[at - 3];
      const above = y ? data[at - length] : 0;
      const corner = index < 3 || !y ? 0 : data[at - length - 3];
      const nearest = [left, above, corner].sort(
        (one, other) =>
          Math.abs(left + above - corner - one) - Math.abs(left + above - corner - other),
      )[0];
      const guess = [0, left, above, (left + above) >> 1, nearest][filter];
      rows[y * (length + 1) + 1 + index] = data[at] - guess;
    }
  }
  const packed = zlibSync(rows);
  const half = packed.length >> 1;
  const chunk = (name: string, content: Uint8Array) => {
    const part = new Uint8Array(content.length + 12);
    new DataView(part.buffer).setUint32(0, content.length);
    part.set(Buffer.from(name), 4);
    part.set(content, 8);
    return part;
  };
  const head = new Uint8Array(13);
  new DataView(head.buffer).setUint32(0, width);
  new DataView(head.buffer).setUint32(4, height);
  head.set([8, 2], 8);
  return Buffer.concat([
    new Uint8Array(8),
    chunk('IHDR', head),
    chunk('IDAT', packed.subarray(0, half)),
    chunk('IDAT', packed.subarray(half)),
    chunk('IEND', new Uint8Array()),
  ]);
}

test('a PNG gives back what was painted', async () => {
  const picture = page(white, (put) => {
    write([200, 30, 40])(put);
    fill([10, 200, 90], 40)(put);
  });
  const { data, ...size } = await readPng(pngOf(picture));
  expect(size).toEqual({ width: WIDTH, height: HEIGHT, bytes: 3 });
  expect(Buffer.compare(data, picture.data)).toBe(0);
});
