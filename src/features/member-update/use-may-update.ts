import { useSession } from '@/session/context';

/** Whether the user may correct records at all: only with the page "Update" in his menu. */
export function useMayUpdate() {
  const { renderMenuFromPermissionV3: menu } = useSession();
  return menu.some(({ labelName }) => labelName === 'Update');
}
