import { fireEvent, render, screen } from '@testing-library/react-native';

import { USER_SERVICE } from '@/session/context';
import { OverlayHost } from '@/ui/layers/overlay';

import { press, wait, WithQueries } from '../../../tests/screen';
import { playService, sealed, type Asked } from '../../../tests/service';
import { WorkHistory } from './history-screen';

const tabs = [
  'Member Updates',
  'Merged FCs',
  'District Review History',
  'Final Review History',
  'My Oblates',
  'SP Entries',
];
const session = {
  userInfo: { state_name: 'ASSAM' },
  setUserInfo: () => {},
  loadStateAndDistrict: () => ({ states: ['ASSAM'], districts: [], hasAllStates: false }),
  refreshDate: [],
  renderMenuFromPermissionV3: [{ labelName: 'Update' }],
};

async function open(
  params: { screen: string; status?: string },
  rows: object[] = [],
  { permitted = tabs, ...rights }: { permitted?: string[]; renderMenuFromPermissionV3?: [] } = {},
) {
  const requests = playService(() => sealed({ data: rows }));
  render(
    <USER_SERVICE value={{ ...session, ...rights, loadMenuTabs: () => permitted } as never}>
      <WorkHistory route={{ key: 'history', name: 'WorkHistory', params }} />
      <OverlayHost />
    </USER_SERVICE>,
    { wrapper: WithQueries },
  );
  await wait();
  return requests;
}

async function choose(tab: string) {
  fireEvent.press(screen.getByRole('tab', { name: tab }));
  await wait();
}

async function narrowTo(counter: string) {
  fireEvent.press(screen.getByRole('radio', { name: new RegExp(counter) }));
  await wait();
}

const filterIcon = () => screen.getByRole('button', { name: /^Filter/ });

/** The lists that were requested since the last call. */
const listsOf = (requests: Asked[]) =>
  requests
    .splice(0)
    .map(({ url }) => url.split('/api/v1/')[1])
    .filter((call) => call?.includes('pageNo'));

test('a worker starts with his own state, and each tab with all of its rows', async () => {
  const requests = await open({ screen: 'Merged SLs', status: 'Rejected' });
  expect(listsOf(requests)).toEqual(['history/me?pageNo=1&state=ASSAM&recordStatus=all']);
  expect(filterIcon()).toHaveTextContent('1');
  fireEvent.press(filterIcon());
  await wait();
  screen.getByRole('button', { name: 'Select State ASSAM' });
  press('Filter by Status ALL');
  await wait();
  press('REJECTED');
  await wait();
  press('Apply Filters');
  await wait();
  await choose('Merged FCs');
  fireEvent.press(filterIcon());
  await wait();
  press('Apply filters');
  await wait();
  await choose('Final Review History');
  await choose('Member Updates');
  expect(listsOf(requests)).toEqual([
    'members/update_history?pageNo=1&state=ASSAM&recordStatus=rejected',
    'merge-fc-details?pageNo=1&status=all&uiState=&uiDistrict=',
    'merge-fc-details?pageNo=1&status=all',
    'members/final-review-history?pageNo=1&serialNo=&reviewStatus=&state=&district=',
    'history/me?pageNo=1&state=ASSAM&recordStatus=all',
  ]);
});

test.each([
  ['All', tabs, 'history/me?pageNo=1&state=ASSAM&recordStatus=all'],
  ['Rejected', tabs, 'members/update_history?pageNo=1&state=ASSAM&recordStatus=rejected'],
  // A user without a right to the page still gets here from his figures.
  ['Rejected', [], 'members/update_history?pageNo=1&state=ASSAM&recordStatus=rejected'],
])(
  'the list behind the figure "%s" names the state, without which the service has no answer',
  async (status, permitted, asked) => {
    const requests = await open({ screen: 'Member Updates', status }, [], { permitted });
    expect(listsOf(requests)).toEqual([asked]);
  },
);

test('a user without the page "Update" is not offered to re-submit a correction', async () => {
  await open({ screen: 'Member Updates' }, [{ memberKey: 7, recordStatus: 6 }], {
    renderMenuFromPermissionV3: [],
  });
  press('More Details');
  await wait();
  screen.getByText('Rejected Reason');
  expect(screen.queryByRole('button', { name: 'Re-Submit' })).toBeNull();
});

const correction = (memberKey: number, day: number) => ({
  memberKey,
  updatedAt: `2024-03-0${day}T10:00:00.000Z`,
  recordStatus: 6,
});
const older = correction(7, 1);

test.each([
  ['the newest card', [correction(7, 2), older, correction(8, 9)], true],
  ['an older card', [older, correction(7, 2)], false],
])('"Re-Submit" is offered only on a member’s newest card: on %s', async (_, shown, isThere) => {
  await open({ screen: 'Member Updates' }, shown);
  fireEvent.press(screen.getAllByRole('button', { name: 'More Details' })[0]);
  await wait();
  screen.getByText('Rejected Reason');
  expect(screen.queryAllByRole('button', { name: 'Re-Submit' })).toHaveLength(isThere ? 1 : 0);
});

test('the filter of SP entries holds for all counters and over other tabs, until it is cleared', async () => {
  const requests = await open({ screen: 'SP Entries', status: 'Online' });
  await narrowTo('Offline');
  fireEvent.press(filterIcon());
  await wait();
  fireEvent.changeText(screen.getByLabelText('Full Name'), 'DAS');
  press('Apply filters');
  await wait();
  await narrowTo('Total');
  await choose('My Oblates');
  await choose('SP Entries');
  const filter = 'country=INDIA&pincode=&slNo=&fullName=DAS&familyCode=&';
  const page = 'pageNo=1&pageSize=100';
  expect(listsOf(requests)).toEqual([
    `reports/sp/list?type=ONLINE&${page}`,
    `reports/sp/list?type=offline&${page}`,
    `reports/sp/list?${filter}type=offline&${page}`,
    `reports/sp/list?${filter}${page}`,
    `reports/oblate/list?${page}`,
    `reports/sp/list?${filter}type=ONLINE&${page}`,
  ]);

  fireEvent.press(filterIcon());
  await wait();
  press('Clear all');
  await wait();
  expect(listsOf(requests)).toEqual([]);
  expect(filterIcon()).toHaveTextContent('1');
  await narrowTo('Online');
  expect(listsOf(requests)).toEqual([`reports/sp/list?type=online&${page}`]);
  expect(filterIcon()).toHaveTextContent('');
});

test.each([
  ['Member Updates', { fullName: 'ASHA DAS' }, 'ASHA DAS'],
  ['District Review History', { memKey: 0, dikshyarthiName: 'ASHA DAS' }, 'ASHA DAS'],
  ['Merged FCs', { serialNo: 7, fcDetails: '' }, '7'],
])('in %s a row that lacks half of its data shows the rest', async (tab, row, shown) => {
  await open({ screen: tab }, [row]);
  expect(screen.getByText(shown)).toBeVisible();
  expect(screen.queryByRole('button', { name: 'More Details' })).toBeNull();
});
