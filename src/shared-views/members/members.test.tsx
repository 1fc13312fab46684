import { act, render, screen } from '@testing-library/react-native';

import { FCdetailsRender } from './family-status-card';
import { DevoteeDtails } from './member-details';
import type { FamilyUpdateStatus, MemberDetails } from './records';

jest.mock('@/session/context', () => ({
  useSession: () => ({ catalog: [{ status_code: 2, status_desc: 'FW Completed' }] }),
}));

/** The text beside a label; undefined if the line isn't there. */
function valueOf(label: string) {
  const texts = screen.getAllByText(/./).map(({ props }) => String(props.children));
  return texts.includes(label) ? texts[texts.indexOf(label) + 1] : undefined;
}

test.each<[MemberDetails, label: string, value: string | undefined]>([
  [{ recordStatus: 2 }, 'Member status', 'FW Completed'],
  [{ recordStatus: 0 }, 'Member status', '---'],
  [{ recordStatus: 99 }, 'Member status', '---'],
  [{ memStatus: 1 }, 'Updated as', undefined],
  [{ memStatus: 3 }, 'Updated as', 'In-Active'],
  [{}, 'Updated as', '---'],
  [{ memberShipDate: '2024-03-05' }, 'Initiation date', '5 Mar 2024'],
  // A 0 stands for "nothing".
  [{ contactNumber: '0' }, 'Contact number', '---'],
  [{ memberShipDate: 0 as unknown as string }, 'Initiation date', '---'],
  [{ memKeysMergeRecords: null }, 'Primary SL. No.', undefined],
  [{ memKeysMergeRecords: ['110001', '110002'], isPrimary: true }, 'Merged SL. No.s', '110001'],
])('the record %j shows under "%s": %s', (member, label, value) => {
  render(<DevoteeDtails member={member} />);
  expect(valueOf(label)).toBe(value);
});

test.each<[FamilyUpdateStatus, label: string, value: string]>([
  [{ rs: 'KXNF Added', ub: 'Sumitra Das' }, 'Status', 'KXNF Added\n(by Sumitra Das)'],
  [{ rs: 'DA Rejected', ub: 'Sumitra Das' }, 'Status', 'DA Rejected'],
  [{ rs: null }, 'Status', '---'],
  [{ mk: '0', lastIvDate: '0' }, 'Istavrity date', '---'],
  [{}, 'SL.NO ', ' -- '],
])('the family member %j shows under "%s": %s', async (person, label, value) => {
  render(<FCdetailsRender person={person} onMore={() => {}} />);
  await act(() => jest.advanceTimersByTimeAsync(0));
  expect(valueOf(label)).toBe(value);
  // Without a serial number there is no record to open.
  expect(screen.queryByText('More details')).toBeNull();
});
