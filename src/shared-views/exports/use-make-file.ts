import { useLookup } from '@/api/use-lookup';

/**
 * Makes a file of what is read first. `cancel` is there while it is only read, which may take minutes.
 * To export is no write: what the lists show doesn't change by it.
 */
export function useMakeFile<Asked, Content>(
  read: (asked: Asked, signal: AbortSignal) => Promise<Content>,
  make: (content: Content, asked: Asked) => Promise<unknown>,
) {
  const making = useLookup(
    ({ content, asked }: { content: Content; asked: Asked }) => make(content, asked),
    () => {},
  );
  const reading = useLookup(read, (content, asked) => making.run({ content, asked }));
  return {
    run: (asked: Asked) => reading.run(asked),
    busy: reading.busy || making.busy,
    cancel: reading.busy ? reading.drop : undefined,
  };
}
