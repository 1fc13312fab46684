const SHORTEST_REST = 150;

/** A countdown that a finger can hold; released, it runs on for what was left. */
export function createHoldTimer(onEnd: () => void) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let duration = 0;
  let startedAt = 0;

  const run = (ms: number) => {
    clearTimeout(timer);
    startedAt = Date.now();
    timer = setTimeout(onEnd, ms);
  };
  const stop = () => clearTimeout(timer);

  return {
    start(ms: number) {
      duration = ms;
      run(ms);
    },
    hold: stop,
    release: () => run(Math.max(SHORTEST_REST, duration - (Date.now() - startedAt))),
    stop,
  };
}
