import { processStatuses, slotLine, yyyymmToMonthYear, type RenewalStatusRow } from './renewal';

/** A row whose remark was added on this day of March; with 0 the remark has no date. */
const row = (statusCode: number, day: number, slot?: string): RenewalStatusRow => ({
  statusCode,
  statusDesc: `Step ${statusCode}`,
  renewalProcess: day
    ? [{ remarkAddedOn: `2025-03-0${day}T10:00:00Z`, remarks: `Day ${day}` }]
    : [{ remarkAddedOn: 'soon', remarks: 'Undated' }],
  panjaRecieveTimeSlot: slot,
});

const SLOT = '2025-04-01 m';

test.each<[string, RenewalStatusRow[], string[]]>([
  ['a pass beats its failure, also a newer one', [row(91, 1), row(92, 2)], ['91 passed']],
  ['a failure alone shows', [row(92, 1)], ['92 failed']],
  [
    'dated steps come first, the oldest on top',
    [row(91, 3), row(95, 0), row(93, 1), row(98, 0)],
    ['93 passed', '91 passed', '95 passed', '98 passed'],
  ],
  ['99 settles every rejection', [row(99, 1), row(101, 2)], ['99 passed']],
  ['rejections end the list', [row(102, 1), row(91, 2)], ['91 passed', '102 rejected']],
  ['100 counts after 97', [row(97, 1), row(100, 2)], ['97 passed', '100 rejected']],
  ['100 is dropped before 97', [row(97, 2), row(100, 1)], ['97 passed']],
  ['100 is dropped without 97', [row(91, 1), row(100, 2)], ['91 passed']],
  ['100 is dropped without a date', [row(97, 1), row(100, 0)], ['97 passed']],
])('in the steps of a panja renewal, %s', (_, rows, expected) => {
  const { items } = processStatuses(rows, 'SPR');
  expect(items.map(({ statusCode, outcome }) => `${statusCode} ${outcome}`)).toEqual(expected);
});

test('a step with several rows has the text of the first row and the newest remark of all rows', () => {
  const [step] = processStatuses(
    [row(94, 1), { ...row(94, 3), statusDesc: 'Later' }, row(94, 2)],
    '',
  ).items;
  expect(step).toMatchObject({ statusDesc: 'Step 94', displayRemark: { remarks: 'Day 3' } });
});

test.each<[string, RenewalStatusRow[], boolean]>([
  ['SPR', [row(91, 1), row(93, 1), row(95, 1)], true],
  ['SPR', [row(91, 1), row(93, 1)], false],
  ['ADJ', [row(91, 1), row(93, 1)], true],
  ['spr', [row(91, 1), row(93, 1), row(95, 1)], false],
  // A late rejection counts, whether it is shown or not.
  ['JK', [row(91, 1), row(93, 1), row(100, 3)], false],
  ['JK', [row(91, 1), row(93, 1), row(100, 0)], false],
])('%s: the panja can be received once all has passed (%#)', (workerType, rows, isReady) => {
  const { receiveSlotFor97 } = processStatuses([row(97, 2, SLOT), ...rows], workerType);
  expect(receiveSlotFor97).toBe(isReady ? SLOT : undefined);
});

test('the day to receive a panja is followed by the time if the service has sent it', () => {
  const slots = [{ time: 'never' }, { slot: 'M', time: '9 AM to 12 noon' }];
  expect(slotLine(` ${SLOT} `, slots)).toBe('2025-04-01  9 AM to 12 noon');
  expect(slotLine('2025-04-01 E', slots)).toBe('2025-04-01');
  expect(slotLine('2025-04-01', slots)).toBe('2025-04-01');
});

test('a month is named, whether it came as a number or a text', () => {
  expect([202506, '202412'].map(yyyymmToMonthYear)).toEqual(['June 2025', 'December 2024']);
});
