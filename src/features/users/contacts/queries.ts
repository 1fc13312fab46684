import { useQuery } from '@tanstack/react-query';

import { getRows } from '@/api/client';
import { URLS } from '@/api/urls';

import type { ContactPersonRow } from './records';

/** Everybody in the country whom a user may call. */
export const useContacts = () =>
  useQuery({
    queryKey: ['points of contact'],
    queryFn: ({ signal }) => getRows<ContactPersonRow>(URLS.pointOfContact, { signal }),
  });
