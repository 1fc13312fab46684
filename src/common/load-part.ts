const PAUSE_MS = 2000;

/** A phone has the whole app at hand. What a browser loses on the way, it asks for again. */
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
