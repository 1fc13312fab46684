import { cancelOnSignOut } from '@/api/cancel-on-sign-out';
import { useLookup } from '@/api/use-lookup';

/**
 * Loads data and makes a file of it. `cancel` aborts the loading, which may take minutes; it is
 * undefined afterwards. Both steps are look-ups and not writes, so that no list refetches after an
 * export.
 */
export function useMakeFile<Asked, Content>(
  read: (asked: Asked, signal: AbortSignal) => Promise<Content>,
  make: (content: Content, asked: Asked) => Promise<unknown>,
) {
  const making = useLookup(
    ({ content, asked }: { content: Content; asked: Asked }) =>
      cancelOnSignOut(() => make(content, asked)),
    () => {},
  );
  const reading = useLookup(
    (asked: Asked, signal) => cancelOnSignOut(() => read(asked, signal)),
    (content, asked) => making.run({ content, asked }),
  );
  return {
    run: (asked: Asked) => reading.run(asked),
    busy: reading.busy || making.busy,
    cancel: reading.busy ? reading.drop : undefined,
  };
}
