import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { clearAllCache } from '@/api/query-client';
import { onTokenRefused, storeTokens } from '@/api/token';
import * as information from '@/features/defaulters/information/queries';
import * as papers from '@/features/member-services/oblation/queries';
import { useCorrection } from '@/features/member-update/queries';
import * as filings from '@/features/members-not-found/queries';
import * as merges from '@/features/merges/queries';
import { useSendEntry } from '@/features/oblate-register/entry/use-send-entry';
import * as entries from '@/features/oblate-register/queries';
import * as phil from '@/features/phil-records/queries';
import * as philLists from '@/features/phil-records/wishlists/queries';
import * as mergeReviews from '@/features/review/merges/queries';
import { useDecision } from '@/features/review/updates/queries';
import * as slips from '@/features/settlements/slips/queries';
import { useSendVisit } from '@/features/stagnant-members/visits/queries';
import { formOf } from '@/features/stagnant-members/visits/records';
import * as wishlists from '@/features/stagnant-members/wishlists/queries';
import * as money from '@/features/worker-account/queries';
import { USER_SERVICE } from '@/session/context';
import { stagnantWishlists } from '@/shared-views/wishlists/stagnant';

import { wait, WithQueries } from '../../tests/screen';
import { playService, sealed, tokenFor } from '../../tests/service';

jest.mock('@/platform/file-part', () => ({ appendFile: () => {} }));
jest.mock('@/session/location', () => ({ getCurrentLocation: async () => ({ lat: 1, long: 2 }) }));

const session = { userInfo: { id: 1 }, catalog: [] } as never;
const SignedIn = ({ children }: { children: ReactNode }) => (
  <WithQueries>
    <USER_SERVICE.Provider value={session}>{children}</USER_SERVICE.Provider>
  </WithQueries>
);

/** Calls the write that a hook gives to its screen. */
async function call<Data>(useWrite: () => (data: Data) => Promise<unknown>, data: Data) {
  const { result } = renderHook(useWrite, { wrapper: SignedIn });
  act(() => void result.current(data).catch(() => {}));
}

const area = { state: 'ASSAM', district: 'CACHAR' };
const record = { id: 1, mNm: 'Tapan Das', pin: '788001' } as never;
const source = phil.assignedIn(area);
const wishlist = { id: 1, title: 'Monday', ...area } as never;
const handover = { worker: { id: 4 }, area } as never as { worker: never; area: typeof area };
const person = { mem_key: '7', mem_family_code: '97' } as never;
const account = { title: 'Money', requests: '/r', balance: '/b', withdraw: '/w' } as never;
const decision = { isApproved: true, comment: 'Same', parts: [{ memberCode: '7', memKey: 7 }] };
const review = { request: { memkey: 1, memKey: 1 }, seen: decision, decision, filter: area };
const underReview = { memberKey: 1, recordStatus: 4 };

const writes: [string, () => Promise<unknown>][] = [
  [
    'a withdrawal',
    () => money.requestWithdrawal(account, { amount: 5, description: '', begun: 0 }),
  ],
  ['a bank account', () => money.saveBankDetails({ account, form: {} as never })],
  ['information', () => information.saveInformation({ serial: 1, info: {} } as never)],
  [
    'a slip',
    () => slips.uploadSlip({ transaction: { id: 1 }, slip: {}, filter: { area } } as never),
  ],
  ['a merge of family codes', () => merges.requestFamilyMerge({ serial: '1', people: [person] })],
  [
    'a merge request',
    () =>
      merges.sendMergeRequest({
        request: { fcMergeReqData: { memKey: 1 } },
        form: { subject: { serial: 1 }, serials: [], people: [person] },
      } as never),
  ],
  ['a filing', () => filings.sendFiling({ form: {}, first: {} } as never)],
  ['the end of a filing', () => filings.deleteFiling({ id: 1, familyCode: '97' } as never)],
  ['a set of tax papers', () => papers.filePapers(taxPapers)],
  ['a correction', () => call(() => useCorrection(() => {}).run, correction)],
  ['a decision', () => call(() => useDecision(() => {}), decided)],
  ['a review of family codes', () => mergeReviews.sendFamilyMergeReview(review as never)],
  ['a review of serial numbers', () => mergeReviews.sendSerialMergeReview(review as never)],
  ['a visit', () => call(() => useSendVisit({ SL_NO: 1 } as never, {}, undefined), formOf({}))],
  ['a place in a wishlist', () => stagnantWishlists(area, 1).add(wishlist)],
  ['a pin', () => wishlists.togglePinned(wishlist)],
  ['the end of a wishlist', () => wishlists.deleteWishlist({ wishlist, count: 0 })],
  ['an entry', () => call(() => useSendEntry(entry), { devoteeFirstName: 'ASHA' })],
  ['a set of pages', () => entries.sendPages({ SLNo: '1', name: 'Asha', changes: {} })],
  ['a match', () => phil.matchRecord({ record, area, serialNo: '2' })],
  ['an assignment', () => phil.assignRecord({ subject: record, ...handover })],
  ['"not found"', () => phil.markNotFound({ record, area, source, comments: '' })],
  ['"other country"', () => phil.markOutside({ record, area, source, status: 'oc' })],
  ['a migration', () => phil.migrateRecord({ record, area, source, to: area })],
  ['a phil favourite', () => philLists.addFavourite({ record, area })],
  ['the end of a phil wishlist', () => philLists.deleteWishlist({ wishlist, area })],
  ['a phil record for a wishlist', () => philLists.addToWishlist({ record, area, wishlist })],
  ['a removal from a wishlist', () => philLists.removeFromWishlist({ record, area, wishlist })],
  ['a transfer', () => philLists.transferWishlist({ subject: wishlist, ...handover })],
  ['an answer', () => philLists.answerRequest({ answer: 'accept', request: wishlist, area })],
  ['a refused record', () => philLists.refuseItem({ request: wishlist, record, area })],
];

const taxPapers = {
  familyCode: '97',
  member: { memberCode: '7', panReq: true },
  papers: { panNo: 'ABCPD1234K' },
} as never;
const correction = { record: { memberKey: 1 }, form: {} } as never;
const decided = {
  decision: 'approve',
  seen: underReview,
  record: underReview,
  filter: area,
} as never;
const entry = {
  kind: 'SP' as const,
  turn: 0,
  send: (data: object) => entries.registerSP('online', data),
  ...entries.filedSPs,
};

const refused = sealed({ message: 'Not allowed' }, 403);
const answers = [refused, sealed({ message: 'Unknown' }, 404), sealed({ data: [] })];

test.each(writes)('%s is sent once, whatever the app’s own checks bring', async (_, write) => {
  const signOut = jest.fn();
  onTokenRefused(signOut);
  await storeTokens(tokenFor(3600));

  /** Presses the button, and returns how many writes were sent. */
  async function count(question: typeof refused, end: typeof refused) {
    const isRead = ({ method, url }: { method: string; url: string }) =>
      method === 'GET' || url.endsWith('/membersSearch');
    const requests = playService((asked) => (isRead(asked) ? question : end));
    write().catch(() => {});
    await wait(5000);
    return requests.filter((asked) => !isRead(asked)).length;
  }
  const done = sealed({ message: 'Done', data: { mem_key: 1 } });
  for (const answer of answers) {
    clearAllCache();
    expect(await count(answer, done)).toBe(1);
  }
  // After a lost answer the user reads that the write may have arrived, and decides.
  expect(await count(refused, 'no connection')).toBe(1);
  expect(await count(refused, done)).toBe(1);
  expect(signOut).not.toHaveBeenCalled();
});
