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
  ['on an unchanged mismatch is sent', [seen], [], 'Approved'],
  ['on a corrected mismatch is refused', [], [corrected], 'This record was changed meanwhile'],
  ['on a mismatch that is listed nowhere is sent', [], [], 'Approved'],
])('a decision %s', async (_, mismatches, others, told) => {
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
