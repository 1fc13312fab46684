import type { FamilyCodeMember } from '@/session/records';
import type { FamilyUpdateStatus, MemberSearchResult } from '@/shared-views/members/records';

import type { MergeEligibility } from '../records';
import { familyHistoryOf, subjectOf, type MergeForm, type SerialHistory } from './records';
import { buildMergeRequest, candidatesOf } from './request';

const person = (mc: string, fc = '900'): FamilyCodeMember => ({
  mem_family_code: fc,
  mem_key: mc,
  mem_name: 'Asha',
  mem_surname: 'Sen',
  mem_last_transaction_date: '5 Mar 2024',
});
const record = (memberKey: number): MemberSearchResult => ({ memberKey });

const found = subjectOf({
  mergeType: 'S.No.',
  info: { memberKey: 1, fullName: 'Asha Rani Sen', phlMemberCode: '11', memberFamilyCode: '500' },
});
const never: SerialHistory = { isPrimary: false, merges: [], records: [record(1)] };

const own = {
  mem_family_code: 500,
  phl_member_code: '11',
  mem_full_name: 'Asha Rani Sen',
  last_istavrity_date: null,
};
const eligible: MergeEligibility = { prevFCMergedata: [], kxMemkeyUpdateDetails: own };
const families = familyHistoryOf(eligible, found);

const empty: MergeForm = { subject: found, serials: [], people: [] };

test.each<[string, Partial<SerialHistory>, object]>([
  [
    'a member of whom nothing was merged yet',
    {},
    { primaryMemKey: null, memberCode: '11', familyCode: '500', mergeRequestMemKeys: [3, 2, 1] },
  ],
  [
    'the primary record of an earlier merge',
    {
      isPrimary: true,
      primaryMemKey: '7',
      merges: [{ memKey: 7, memberCode: '77', familyCode: '700', statusId: 4 }],
    },
    { primaryMemKey: '7', memberCode: '77', familyCode: '700', mergeRequestMemKeys: [3, 2, '7'] },
  ],
  [
    'a primary record that its merge doesn’t list',
    { isPrimary: true, primaryMemKey: 7 },
    { primaryMemKey: null, memberCode: '', familyCode: '', mergeRequestMemKeys: [3, 2, 7] },
  ],
  [
    'a primary record that was itself added, as a text',
    { isPrimary: true, primaryMemKey: '2' },
    { mergeRequestMemKeys: [3, 2] },
  ],
])('serial numbers are merged into %s', (_, history, expected) => {
  const form = { ...empty, serials: [record(3), record(2)] };
  const request = buildMergeRequest(form, { ...never, ...history }, families)!;
  expect(request.slMergeReqData).toMatchObject(expected);
  // What the worker never touched isn't sent at all.
  expect(JSON.parse(JSON.stringify(request))).toEqual({ slMergeReqData: expect.anything() });
});

test('only the chosen family code is marked as the primary one', () => {
  // The same person under two family codes, and the member's own code once more.
  const form = { ...empty, people: [person('22'), person('22', '901'), person('11', '500')] };
  const primary = candidatesOf(form, families)[1];
  const { fcMergeReqData, slMergeReqData } = buildMergeRequest(
    { ...form, primary },
    never,
    families,
  )!;
  expect(slMergeReqData).toBeUndefined();
  expect(fcMergeReqData!.memKey).toBe(1);
  expect(fcMergeReqData!.fcData.map(({ fc, mc, isPrimary }) => [fc, mc, isPrimary])).toEqual([
    ['900', '22', false],
    ['901', '22', true],
    ['500', '11', false],
  ]);
});

test('the member’s own family code can be primary even if his member code is unknown', () => {
  const history = familyHistoryOf(
    { ...eligible, kxMemkeyUpdateDetails: { ...own, phl_member_code: '' } },
    { ...found, memberCode: null },
  );
  const form = { ...empty, people: [person('22')], primary: history.own };
  const { fcData } = buildMergeRequest(form, never, history)!.fcMergeReqData!;
  expect(fcData.map(({ isPrimary }) => isPrimary)).toEqual([false, true]);
});

test('a primary family code from an earlier merge brings the serial number of that merge', () => {
  const merge = { family_code: '500', member_code: 11, mem_key: 8, primary_flag: 1 };
  const merged = familyHistoryOf({ prevFCMergedata: [merge] }, found);
  const form = { ...empty, people: [person('22')], primary: merged.own };
  expect(buildMergeRequest(form, never, merged)!.fcMergeReqData!.memKey).toBe(8);
});

test.each<[string, Partial<MergeForm>]>([
  ['nothing was added', { comments: 'SAME PERSON' }],
  ['no family code was chosen to stay', { people: [person('22')] }],
  ['the chosen code was removed again', { people: [person('22')], primary: { fc: '9', mc: '9' } }],
])('there is no request while %s', (_, changes) => {
  expect(buildMergeRequest({ ...empty, ...changes }, never, families)).toBeUndefined();
});

const member: FamilyUpdateStatus = {
  mk: '1',
  mc: '11',
  fc: '500',
  memberName: 'Asha Rani Sen',
  philName: 'Asha Sen',
};

test.each([
  ['Asha', 'Asha', ''],
  ['Asha Sen', 'Asha', 'Sen'],
  ['Asha Rani Sen', 'Asha Rani', 'Sen'],
  ['Asha Rani Devi Sen', 'Asha Rani Devi', 'Sen'],
  ['Asha  Sen', 'Asha', 'Sen'],
  // A record without a name takes the one that the philanthropy office has.
  ['', 'Asha', 'Sen'],
])('"%s" is sent as name "%s" and surname "%s"', (mem_full_name, memName, sn) => {
  const subject = subjectOf({ mergeType: 'FC', info: member });
  const details = { ...own, mem_full_name };
  const history = familyHistoryOf({ ...eligible, kxMemkeyUpdateDetails: details }, subject);
  expect(history.own).toMatchObject({ fc: 500, mc: '11', memName, sn });
});
