import { renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { clearAllCache } from '@/api/query-client';
import { USER_SERVICE } from '@/session/context';

import { playService, sealed } from '../../../../tests/service';
import { useDecision, type Decided } from './queries';

const SignedIn = ({ children }: { children: ReactNode }) => (
  <USER_SERVICE.Provider value={{ catalog: [] } as never}>{children}</USER_SERVICE.Provider>
);

const seen = { memberKey: 1, recordStatus: 4, philFirstName: 'ASHA' };
const corrected = { ...seen, philFirstName: 'USHA' };

test.each<[string, mismatch: object[], others: object[], told: string]>([
  ['is still one', [seen], [], 'Approved'],
  ['was corrected by a colleague', [], [corrected], 'This record was changed meanwhile'],
  ['is listed nowhere', [], [], 'Approved'],
])('a decision is sent, or refused, on a mismatch that %s', async (_, mismatches, others, told) => {
  clearAllCache();
  playService(({ method, url }) => {
    if (method === 'PATCH') return sealed({ message: 'Approved' });
    if (url.endsWith('/membersSearch')) return sealed({ data: [{ recordStatus: '4' }] });
    return sealed({ data: url.includes('mismatchRecords=true') ? mismatches : others });
  });
  const filter = { state: 'ASSAM', district: 'CACHAR', mismatchRecords: true };
  const decided: Decided = { decision: 'approve', seen, record: seen, filter };
  const { result } = renderHook(() => useDecision(() => {}), { wrapper: SignedIn });
  const { message } = await result.current(decided).catch((failure) => failure);
  expect(message.split('.')[0]).toBe(told);
});
