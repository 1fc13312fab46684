import { cancelled } from './api-error';

const CAPACITY = 4;
/** What is asked for in the background leaves a slot free: a press needn't wait for its answers. */
const BACKGROUND_CAPACITY = 3;

type Start = () => void;

let taken = 0;
const waiting: Start[] = [];
const waitingInBackground: Start[] = [];

const background = new WeakSet<AbortSignal>();

/**
 * Marks the signal of reads that nobody waits for, such as the renewal of rows that are on screen:
 * what the user has just pressed goes before them.
 */
export function inBackground(signal: AbortSignal) {
  background.add(signal);
  return signal;
}

function startNext() {
  while (waiting.length > 0 && taken < CAPACITY) start(waiting);
  while (waitingInBackground.length > 0 && taken < BACKGROUND_CAPACITY) start(waitingInBackground);
}

function start(queue: Start[]) {
  taken += 1;
  queue.shift()!();
}

/**
 * At most four requests are under way at once; the others wait in the order of their calls. One that
 * is abandoned meanwhile rejects.
 */
export const acquireSlot = (signal?: AbortSignal) =>
  new Promise<void>((resolve, reject) => {
    const queue = signal && background.has(signal) ? waitingInBackground : waiting;
    queue.push(resolve);
    signal?.addEventListener('abort', () => {
      const place = queue.indexOf(resolve);
      if (place < 0) return;
      queue.splice(place, 1);
      reject(cancelled());
    });
    startNext();
  });

export function releaseSlot() {
  taken -= 1;
  startNext();
}
