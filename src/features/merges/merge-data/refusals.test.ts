import type { FamilyCodeMember } from '@/session/records';
import type { MemberSearchResult } from '@/shared-views/members/records';

import { subjectOf, type FamilyHistory, type MergeForm, type SerialHistory } from './records';
import { personRefusals, refusalOf, serialRefusals } from './refusals';

const person = (mem_key: string, mem_family_code = '900') =>
  ({ mem_key, mem_family_code }) as FamilyCodeMember;

const formFor = (memStatus?: number): MergeForm => ({
  subject: subjectOf({
    mergeType: 'S.No.',
    info: { memberKey: 1, memStatus, phlMemberCode: '11' },
  }),
  serials: [{ memberKey: 5 }],
  people: [person('22')],
});

const serials: SerialHistory = {
  isPrimary: false,
  merges: [{ memKey: '6', statusId: 3 }],
  records: [{ memberKey: 2 }],
};

const [ACTIVE, INACTIVE] = [2, 3];
const NOT_ALLOWED = 'Only not updated or approved';
const OTHER_STATUS = 'Dikshyarthi status should be same';
const OTHER_CODE = 'The family code and member code is not matching';
const REQUESTED = 'already merged / requested';
const ADDED = 'already added';

test.each<[string | undefined, number | undefined, Partial<MemberSearchResult>]>([
  [NOT_ALLOWED, ACTIVE, { recordStatus: 11 }],
  [NOT_ALLOWED, ACTIVE, {}],
  [undefined, ACTIVE, { recordStatus: 0 }],
  [OTHER_STATUS, INACTIVE, { recordStatus: 3, memStatus: ACTIVE }],
  [undefined, ACTIVE, { recordStatus: 9, memStatus: INACTIVE }],
  [OTHER_CODE, ACTIVE, { recordStatus: '9', memStatus: ACTIVE, phlMemberCode: '12' }],
  [undefined, ACTIVE, { recordStatus: 4, memStatus: ACTIVE, phlMemberCode: '12' }],
  // Found by family code: nobody knows whether he is active.
  [undefined, undefined, { recordStatus: 9, memStatus: ACTIVE, phlMemberCode: '12' }],
  // Rejected earlier, but still listed. The history has this number as a text.
  [REQUESTED, ACTIVE, { recordStatus: 4, memberKey: 6 }],
  [ADDED, ACTIVE, { recordStatus: 4, memberKey: 5 }],
  [ADDED, ACTIVE, { recordStatus: 4, memberKey: 2 }],
  // Nobody is merged with himself.
  [ADDED, ACTIVE, { recordStatus: 4, memberKey: 1 }],
])('the refusal of a serial number in a merge request: %s (%#)', (text, subjectStatus, record) => {
  const refusal = refusalOf(
    serialRefusals,
    { memberKey: 9, ...record },
    formFor(subjectStatus),
    serials,
  );
  if (text) expect(refusal?.text).toContain(text);
  else expect(refusal).toBeUndefined();
});

const families: FamilyHistory = {
  merges: [
    { member_code: 33, record_status: 2 },
    { member_code: 44, record_status: '5' },
  ],
  own: { fc: 500, mc: 11 },
  ownName: '',
};

test.each([
  ['The member has already been added.', person('11', '500')],
  ['The member has already been added.', person('22')],
  [undefined, person('22', '901')],
  ['The member code is already merged / requested.', person('33')],
  [undefined, person('44')],
])('the refusal of a person in a merge request: %s (%#)', (text, picked) => {
  expect(refusalOf(personRefusals, picked, formFor(), families)?.text).toBe(text);
});
