import { useSession } from './context';

type Id = string | number | null | undefined;

const textOf = (id: Id) => String(id ?? '').trim();

/**
 * Returns a function that tells whether an id, as number or text, is the signed-in user's; false
 * without an id. For a list in one text use `ids.split(',').some(isMe)`.
 */
export function useIsMe() {
  const me = textOf(useSession().userInfo?.id);
  return (id: Id) => me !== '' && textOf(id) === me;
}
