import { useQuery } from '@tanstack/react-query';

import { getData } from '@/api/client';
import { URLS } from '@/api/urls';

import type { ContactPersonRow } from './records';

/** Everybody whom a user may call, of the whole country. */
export const useContacts = () =>
  useQuery({
    queryKey: ['points of contact'],
    queryFn: async ({ signal }) =>
      (await getData<ContactPersonRow[] | null>(URLS.pointOfContact, { signal })) ?? [],
  });
