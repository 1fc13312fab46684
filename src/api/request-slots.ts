const CAPACITY = 4;

let taken = 0;
const waiting: (() => void)[] = [];

/** At most four requests are under way at once; the others wait in the order of their calls. */
export function acquireSlot(): Promise<void> {
  if (taken < CAPACITY) {
    taken += 1;
    return Promise.resolve();
  }
  return new Promise((resolve) => waiting.push(resolve));
}

export function releaseSlot() {
  const next = waiting.shift();
  if (next) next();
  else taken -= 1;
}
