const SHORTEST_REST = 150;

/**
 * A timer that a finger can pause. Once released, it runs for the time that was left. A further
 * hold subtracts only the time since that release from the full duration.
 */
export function createHoldTimer(onEnd: () => void) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let duration = 0;
  let startedAt = 0;
  /** The time that is left, while a finger holds the timer. */
  let held: number | null = null;

  function run(ms: number) {
    clearTimeout(timer);
    held = null;
    startedAt = Date.now();
    timer = setTimeout(onEnd, ms);
  }

  return {
    start(ms: number) {
      duration = ms;
      run(ms);
    },
    hold() {
      clearTimeout(timer);
      held ??= Math.max(SHORTEST_REST, duration - (Date.now() - startedAt));
    },
    release() {
      if (held !== null) run(held);
    },
    stop() {
      clearTimeout(timer);
      held = null;
    },
  };
}
