import { useSession } from './context';

type Id = string | number | null | undefined;

const textOf = (id: Id) => String(id ?? '').trim();

/**
 * Tells whether an id, a number or its text, is the signed-in user's. Without an id nobody is. A
 * list in one text is asked with `ids.split(',').some(isMe)`.
 */
export function useIsMe() {
  const me = textOf(useSession().userInfo?.id);
  return (id: Id) => me !== '' && textOf(id) === me;
}
