import { redInkPicture } from '@/platform/red-ink-picture';

import { readPng, yieldToEventLoop, type Pixels } from './png';

/**
 * The width to which a photo is scaled. In a narrower picture, thin strokes lose their colour to
 * the paper; a wider one takes too long on a cheap phone.
 */
const WIDTH = 720;

/** The widest stroke, as a fraction of the width. Anything wider is a patch, a stamp or paper. */
const WIDEST_STROKE = 0.02;

/** The picture is this many cells wide. Strokes count together within two by two cells. */
const CELLS = 16;

const usualOptions = {
  /** Degrees. The red hues run from `hueLow` up through 0 to `hueHigh`. */
  hueLow: 335,
  hueHigh: 25,
  /** Fractions. */
  minSaturation: 0.35,
  minValue: 0.15,
  /** By how much red must exceed the other colours. */
  rgbDominanceMargin: 0.12,
  /** Of 255. */
  minRedChannel: 60,
  minStrokePixels: 40,
  /** What part of the picture is looked at. */
  roi: { xPercent: 0, yPercent: 0, widthPercent: 1, heightPercent: 1 },
};

type RedInkCheckOptions = typeof usualOptions;

/** Whether something is written in red. */
export async function detectRed(picture: Pixels, options: Partial<RedInkCheckOptions> = {}) {
  const limits = { ...usualOptions, ...options };
  const { width, height } = picture;
  const widest = Math.max(2, Math.round(width * WIDEST_STROKE));
  const red = await redPixels(picture, limits);
  await yieldToEventLoop();
  const thin = new Uint8Array(width * height);
  for (let y = 0; y < height; y += 1) markThin(red, thin, y * width, 1, width, widest);
  for (let x = 0; x < width; x += 1) markThin(red, thin, x, width, height, widest);
  return { redStrokeFound: densest(thin, width, height) >= limits.minStrokePixels };
}

async function redPixels({ width, height, bytes, data }: Pixels, limits: RedInkCheckOptions) {
  const { hueLow, hueHigh, minSaturation, minValue, minRedChannel, roi } = limits;
  const red = new Uint8Array(width * height);
  const margin = limits.rgbDominanceMargin * 255;
  const least = Math.max(minRedChannel, minValue * 255);
  const [left, top] = [Math.floor(roi.xPercent * width), Math.floor(roi.yPercent * height)];
  const right = Math.min(width, Math.ceil(left + roi.widthPercent * width));
  const bottom = Math.min(height, Math.ceil(top + roi.heightPercent * height));
  const [redder, greener, bluer] = towardsGrey(paperOf(data, bytes));
  for (let y = top; y < bottom; y += 1) {
    for (let x = left; x < right; x += 1) {
      const at = (y * width + x) * bytes;
      const r = data[at] * redder;
      const g = data[at + 1] * greener;
      const b = data[at + 2] * bluer;
      if (r < least || r - g < margin || r - b < margin) continue;
      const range = r - Math.min(g, b);
      const hue = (60 * (g - b)) / range;
      if (range >= minSaturation * r && hue >= hueLow - 360 && hue <= hueHigh)
        red[y * width + x] = 1;
    }
    if (y % 64 === 0) await yieldToEventLoop();
  }
  return red;
}

/** The colour of most of the picture: red, green, blue. */
function paperOf(data: Uint8Array, bytes: number) {
  const EVERY = 50;
  return [0, 1, 2].map((colour) => {
    const seen: number[] = [];
    for (let at = colour; at < data.length; at += bytes * EVERY) seen.push(data[at]);
    return seen.sort((one, other) => one - other)[seen.length >> 1];
  });
}

/**
 * White balance: the factors that make the paper grey, as lamplight gives the whole page a red
 * cast.
 */
const towardsGrey = (paper: number[]) =>
  paper.map((value) => Math.min(2.5, Math.max(...paper) / Math.max(1, value)));

/** Marks the red pixels of a row or column, except in runs longer than a stroke is wide. */
function markThin(
  red: Uint8Array,
  thin: Uint8Array,
  start: number,
  step: number,
  count: number,
  widest: number,
) {
  let run = 0;
  for (let index = 0; index <= count; index += 1) {
    const at = start + index * step;
    if (index < count && red[at]) {
      run += 1;
      continue;
    }
    if (run > 0 && run <= widest) {
      for (let back = 1; back <= run; back += 1) thin[at - back * step] = 1;
    }
    run = 0;
  }
}

/** The largest number of stroke pixels in any square of two by two cells. */
function densest(thin: Uint8Array, width: number, height: number) {
  const size = Math.ceil(width / CELLS);
  const [columns, rows] = [CELLS + 1, Math.ceil(height / size) + 1];
  const cells = new Uint32Array(columns * rows);
  for (let at = 0; at < thin.length; at += 1) {
    if (!thin[at]) continue;
    const column = Math.floor((at % width) / size);
    cells[Math.floor(at / width / size) * columns + column] += 1;
  }
  let most = 0;
  for (let at = 0; at + columns + 1 < cells.length; at += 1) {
    most = Math.max(
      most,
      cells[at] + cells[at + 1] + cells[at + columns] + cells[at + columns + 1],
    );
  }
  return most;
}

/** Refuses a page without a serial number in red ink. A page that can't be checked passes. */
export async function refusePageWithoutRed(photo: string): Promise<string | null> {
  try {
    const file = await redInkPicture(photo, WIDTH);
    if (!file || (await detectRed(await readPng(file))).redStrokeFound) return null;
  } catch {
    return null;
  }
  return 'Serial number not in red color.';
}
