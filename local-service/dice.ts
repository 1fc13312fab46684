const twoDigits = (value: number) => String(value).padStart(2, '0');

const seedOf = (name: string) =>
  [...name].reduce((seed, letter) => Math.imul(seed ^ letter.charCodeAt(0), 16777619), 2166136261);

/**
 * A seeded random generator: the same name gives the same values at each start, however often other
 * dice are used.
 */
export function createDice(name: string) {
  let state = seedOf(name);
  const next = () => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return state / 2 ** 32;
  };
  const upTo = (limit: number) => Math.floor(next() * limit);
  return {
    upTo,
    chance: (share: number) => next() < share,
    pick: <T>(list: readonly T[]) => list[upTo(list.length)],
    day: (firstYear: number, years: number) =>
      [firstYear + upTo(years), twoDigits(1 + upTo(12)), twoDigits(1 + upTo(28))].join('-'),
  };
}

export type Dice = ReturnType<typeof createDice>;
