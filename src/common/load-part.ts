const PAUSE_MS = 2000;

/**
 * Retries a dynamic import until it succeeds: in browsers its chunk may get lost on a poor
 * connection. On phones all code is in the bundle.
 */
export async function loadPart<Part>(load: () => Promise<Part>): Promise<Part> {
  for (;;) {
    try {
      return await load();
    } catch (error) {
      if ((error as Error).name !== 'AsyncRequireError') throw error;
      await new Promise((done) => setTimeout(done, PAUSE_MS));
    }
  }
}
