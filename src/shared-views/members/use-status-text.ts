import { useSession } from '@/session/context';

type Code = string | number | null | undefined;

/** Gives the catalogue's text for a record-status code, once the catalogue has been loaded. */
export function useStatusText() {
  const { catalog } = useSession();
  return (code: Code) =>
    catalog?.find(({ status_code }) => String(status_code) === String(code))?.status_desc;
}
