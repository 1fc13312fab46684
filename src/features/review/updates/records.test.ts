import { PermissionsMapper } from '@/common/permission-names';

import {
  asSent,
  corrected,
  decisionsOn,
  isObjectsEqual,
  reasonText,
  withNewer,
  type EditableField,
  type MemberUnderReview,
} from './records';

const { CAN_CHECK, CAN_RESET, CAN_REJECT, CAN_APPROVE } = PermissionsMapper;
const all = [CAN_APPROVE, CAN_REJECT, CAN_RESET, CAN_CHECK];

test.each<[what: string, MemberUnderReview, isEdited: boolean, rights: string[], string]>([
  ['a waiting record', { recordStatus: 2 }, false, all, 'check reset reject approve'],
  ['one that the super user rejected', { recordStatus: 8 }, false, all, 'reset'],
  ['an approved one', { recordStatus: 9 }, false, all, 'reset reject'],
  ['a checked one', { recordStatus: 10 }, false, all, 'reset reject approve'],
  ['a corrected one', { recordStatus: 2 }, true, all, 'check'],
  ['one in an area without rights', { recordStatus: 2 }, false, [], ''],
  ['one without a serial number', { recordStatus: 2, memberKey: null }, false, all, ''],
])('only the possible decisions are offered for %s', (_, record, isEdited, rights, offered) => {
  expect(decisionsOn({ memberKey: 1, ...record }, isEdited, rights).join(' ')).toBe(offered);
});

const record: MemberUnderReview = {
  suggestedMemberName: 'Gopal',
  suggestedRitwikName: 'Dilip',
  suggestedRitwikCode: 'RC1',
  permanentAddressLine2: null,
  presentAddressLine2: 'H#12, WARD#3',
};

test.each<[EditableField, string, isEdited: boolean | null]>([
  ['suggestedMemberName', 'Gopala', true],
  ['suggestedMemberName', 'Gopal', false],
  ['suggestedMemberName', 'Gopál', null],
  ['permanentAddressLine2', '', false],
  // The record came without this field.
  ['suggestedGuardianName', '', false],
  ['permanentAddressLine2', 'NEAR "A & B"\n*2nd floor*', true],
  ['presentAddressLine1', 'HOUSE #3', null],
  ['presentAddressLine2', 'H#12, WARD #3', true],
  ['presentAddressLine2', 'H#12, WARD#3, #4', null],
  ['suggestedRitwikName', 'Dílip #', true],
])('%s changed to %j counts as an edit: %p (null: refused)', (field, text, isEdited) => {
  const copy = corrected(record, field, text, record);
  expect(copy && !isObjectsEqual(asSent(copy, record), record)).toBe(isEdited);
});

test.each([
  ['as it is stored', '12, STATION ROAD\r\nNADIA', '12, STATION ROAD\r\nNADIA'],
  ['typed again in a browser', '12, STATION ROAD\nNADIA ', '12, STATION ROAD\r\nNADIA'],
  ['in one line', '12, STATION ROAD NADIA', '12, STATION ROAD NADIA'],
  ['with a line more', '12, STATION ROAD\r\nNADIA\nWB\n', '12, STATION ROAD NADIA WB'],
])(
  'an address %s is sent with line breaks only if the stored one has the same',
  (_, typed, sent) => {
    const stored = { presentAddressLine1: '12, STATION ROAD\r\nNADIA' };
    expect(asSent({ presentAddressLine1: typed }, stored)).toEqual({ presentAddressLine1: sent });
  },
);

test.each([
  ['stored', record, '', null],
  ['stored', record, 'Dilip Roy', null],
  ['edited', { suggestedRitwikName: 'Dil', suggestedRitwikCode: null }, 'dilip ', 'RC1'],
  ['picked', { suggestedRitwikName: 'Anil Das', suggestedRitwikCode: 'RC2' }, 'Anil Das ', 'RC2'],
])('the %s ritwik has a code only while the field holds his name', (_, copy, typed, code) => {
  const { suggestedRitwikCode } = corrected(copy, 'suggestedRitwikName', typed, record)!;
  expect(suggestedRitwikCode).toBe(code);
});

test.each([
  [
    ['Wrong PIN code', 'Insufficient address details'],
    ' Moved ',
    'Insufficient address details, Wrong PIN code, Moved',
  ],
  [['Wrong PIN code'], '  ', 'Wrong PIN code'],
  [[], '  ', ''],
])('the reasons %j and %j are sent as %j', (ticked, typed, reason) => {
  expect(reasonText(ticked, typed)).toBe(reason);
});

const ritwikOf = (name: string, code: string | null) => ({
  suggestedRitwikName: name,
  suggestedRitwikCode: code,
});

test.each<[string, typed: MemberUnderReview, now: MemberUnderReview, MemberUnderReview]>([
  [
    'a colleague changed another field',
    { permanentAddressLine2: 'A' },
    { philFirstName: 'B' },
    { philFirstName: 'B', permanentAddressLine2: 'A' },
  ],
  [
    'a colleague’s value stays in the same field',
    { permanentAddressLine2: 'A' },
    { permanentAddressLine2: 'B' },
    { permanentAddressLine2: 'B' },
  ],
  [
    'a colleague’s address stays as a whole',
    { permanentAddressLine1: 'A' },
    { permanentPin: '700001' },
    { permanentPin: '700001' },
  ],
  ['a typed blank is no edit', { suggestedMemberName: 'Gopal ' }, {}, {}],
  [
    'an edited ritwik stays beside a colleague’s other changes',
    ritwikOf('Anil', null),
    { philFirstName: 'B' },
    { philFirstName: 'B', ...ritwikOf('Anil', null) },
  ],
  [
    'a colleague’s ritwik stays with his code',
    ritwikOf('Anil', null),
    ritwikOf('Dilip', 'RC2'),
    ritwikOf('Dilip', 'RC2'),
  ],
])('edits are combined with a newer version of the record: %s', (_, typed, now, shown) => {
  expect(withNewer({ ...record, ...typed }, record, { ...record, ...now })).toEqual({
    ...record,
    ...shown,
  });
});
