import { CommonActions, NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, fireEvent, render, screen, userEvent } from '@testing-library/react-native';
import { View } from 'react-native';

import { navigate, navigationRef, type Routes } from '@/common/navigation';
import { useNotice } from '@/common/notice';
import { toastRef } from '@/common/toast';
import { AuthProvider } from '@/session/context';
import type { PincodeLookup } from '@/shared-views/address/cascade';
import { OverlayHost } from '@/ui/layers/overlay';

import { press, pressBack, wait, WithQueries } from '../../../tests/screen';
import { playService, sealed } from '../../../tests/service';
import { UpdateScreen, type MemberUpdateRecord } from './index';

const Root = createStackNavigator();
const suggestedName = () => screen.getByLabelText("Suggested member's name");

async function open(params: Routes['ReSubmit']) {
  render(
    <AuthProvider>
      <NavigationContainer ref={navigationRef} navigationInChildEnabled>
        <Root.Navigator screenOptions={{ headerShown: false }}>
          <Root.Screen name="Elsewhere" component={View} />
          <Root.Screen name="ReSubmit" component={UpdateScreen} />
        </Root.Navigator>
        <OverlayHost />
      </NavigationContainer>
    </AuthProvider>,
    { wrapper: WithQueries },
  );
  act(() => navigate('ReSubmit', params));
  await wait();
}

const openForm = (record: MemberUpdateRecord) =>
  open({ screen: 'UpdateStepper', params: { memberData: record } });

/** A service where the record may still be corrected. `reply` answers all other requests. */
const playOpenRecord = (reply: Parameters<typeof playService>[0]) =>
  playService((asked, line) => {
    const member = { memberKey: 1, recordStatus: 0 };
    if (asked.url.endsWith('/membersSearch')) return sealed({ data: [member] });
    return asked.url.endsWith('/specificMember/1') ? sealed({ data: member }) : reply(asked, line);
  });

test.each<[string, Routes['ReSubmit']]>([
  [
    'another record',
    { screen: 'UpdateStepper', params: { memberData: { memberKey: 2, fullName: 'Bimal' } } },
  ],
  ['a serial number', { upDateKey: 2 }],
])('%s opened over a half-filled form leaves it as it was', async (_, params) => {
  playService(() => sealed({ data: [{ memberKey: 2, fullName: 'Bimal' }] }));
  await openForm({ memberKey: 1, fullName: 'Asha' });
  fireEvent.changeText(suggestedName(), 'Usha');

  act(() => navigate('ReSubmit', params));
  await wait();
  expect(screen.getAllByText('Bimal')).not.toEqual([]);

  pressBack();
  await wait();
  expect(screen.queryByText('Bimal')).toBeNull();
  expect(suggestedName()).toHaveDisplayValue('Usha');
});

test('the icon in the search field clears the found member, but searches after the field was emptied', async () => {
  const requests = playService(({ body }) =>
    sealed({ data: [{ memberKey: JSON.parse(String(body)).memberKey, fullName: 'Bimal' }] }),
  );
  await open({});
  const field = screen.getByPlaceholderText('Enter serial number');
  for (const serial of ['110001', '', '110002']) {
    fireEvent.changeText(field, serial);
    if (serial) press('Search');
    await wait();
  }
  expect(requests.map(({ body }) => body)).toEqual([
    '{"memberKey":"110001"}',
    '{"memberKey":"110002"}',
  ]);
  press('Clear search');
  screen.getByText('Search member to update');
});

test('a failed search says so and takes the former member away; another try finds the new one', async () => {
  let connected = true;
  playService(({ body }) =>
    connected ? sealed({ data: [JSON.parse(String(body))] }) : sealed({ message: 'Down' }, 500),
  );
  await open({ upDateKey: 110001 });
  connected = false;
  fireEvent.changeText(screen.getByPlaceholderText('Enter serial number'), '');
  fireEvent.changeText(screen.getByPlaceholderText('Enter serial number'), '110002');
  press('Search');
  await wait(20_000);
  screen.getByText('Down');
  expect(screen.queryByText('110001')).toBeNull();
  connected = true;
  press('Try again');
  await wait();
  screen.getByText('110002');
});

test('of two members whose update was pressed, only the later one opens', async () => {
  const found = [110001, 110002].map((memberKey) => ({ memberKey, recordStatus: 0 }));
  playService(async ({ method, url }) => {
    if (method === 'POST') return sealed({ data: found });
    const memberKey = url.split('/').pop();
    if (memberKey === '110001') await new Promise((resolve) => setTimeout(resolve, 5000));
    return sealed({ data: { memberKey, fullName: `Member ${memberKey}` } });
  });
  await open({ upDateKey: 110001 });
  for (const button of screen.getAllByRole('button', { name: 'Update' })) fireEvent.press(button);
  await wait();
  fireEvent.changeText(suggestedName(), 'Usha');
  await wait(6000);
  expect(suggestedName()).toHaveDisplayValue('Usha');
  expect(screen.queryByText('Member 110001')).toBeNull();
});

test('the person picked in a family is filed with the correction', async () => {
  const person = {
    mem_key: 'M7',
    mem_name: 'ASHA',
    mem_surname: 'ROY',
    mem_last_transaction_date: '2024-03-05',
    enc_mem_key: 'sealed key\n',
    enc_last_transaction_date: ' sealed date ',
  };
  const requests = playOpenRecord(({ method }) =>
    sealed(method === 'PATCH' ? { message: 'Filed' } : { data: [person] }),
  );
  await openForm({ memberKey: 1, fullName: 'Asha', memStatus: 3, comments: 'DIED' });
  press('Next');
  await wait();
  fireEvent.changeText(screen.getByLabelText('Family code'), '123456789012');
  await wait();
  await wait();
  fireEvent.press(screen.getByRole('radio', { name: 'ASHA ROY' }));
  press('Proceed');
  await wait();
  press('Step 4 of 4');
  await wait();
  press('Submit');
  await wait();
  const filed = requests.find(({ method }) => method === 'PATCH');
  expect(JSON.parse(String(filed?.body))).toMatchObject({
    memberFamilyCode: '123456789012',
    memCode: 'M7',
    memName: 'ASHA',
    memSurname: 'ROY',
    lastIshtabhrityDate: '2024-03-05',
    encryptedMemCode: 'sealed key\n',
    encryptedLastIshtabhrityDate: ' sealed date ',
  });
});

test('three letters find a ritwik; only a picked one can be sent', async () => {
  const requests = playService(async ({ url }) => {
    const letters = url.split('/').pop();
    if (letters === 'das') await new Promise((resolve) => setTimeout(resolve, 3000));
    return sealed({ data: [{ wfn: `Biren ${letters}kar`, rc: 'RC1', st: 'WEST BENGAL' }] });
  });
  await openForm({ memberKey: 1, suggestedRitwikName: 'roy' });
  const name = screen.getByLabelText("Suggested ritwik's name");
  for (const [typed, ms] of [
    ['das', 500],
    ['sar', 100],
    ['sark', 4000],
  ] as const) {
    fireEvent.changeText(name, typed);
    await wait(ms);
  }
  expect(requests.map(({ url }) => url.split('/').pop())).toEqual(['roy', 'das', 'sar']);
  press('Biren sarkar (, WB)');
  await wait();
  expect(name).toHaveDisplayValue('Biren sarkar');

  fireEvent.changeText(name, 'Biren sarka');
  await wait();
  press('Close');
  await wait();
  press('Next');
  screen.getByText('Please search and select worker from sheet');
});

test('an invalid phone number or e-mail address gets an error when its field is left', async () => {
  await openForm({ memberKey: 1, memStatus: 3 });
  press('Next');
  await wait();
  const leave = (label: string, text: string) => {
    const field = screen.getByLabelText(label);
    fireEvent.changeText(field, text);
    fireEvent(field, 'blur');
    return field;
  };
  leave('Phone number', '55001 0000');
  leave('Email address', 'asha@kx');
  screen.getByText('Enter a correct phone number of 10 digits');
  screen.getByText('Please provide a valid email');
  leave('Phone number', '');
  expect(leave('Email address', ' asha@kx.example ')).toHaveDisplayValue('asha@kx.example');
  expect(screen.queryByRole('alert')).toBeNull();
});

test('a double tap moves by one step and never quits the form', async () => {
  await openForm({ memberKey: 1 });
  press('Next');
  press('Next');
  await wait();
  expect(screen.queryByRole('alert')).toBeNull();
  pressBack();
  pressBack();
  press('Quit');
  await wait();
  screen.getByText('Personal information');
});

test('a worker is added only once, and only if picked; removing the last one sends an empty list', async () => {
  const asha = { fullName: 'Asha Roy', ritwikCode: 'RC1', workerType: 'SPR' };
  const requests = playOpenRecord(({ method }) =>
    sealed(method === 'PATCH' ? { message: 'Filed' } : { data: [asha] }),
  );
  await openForm({ memberKey: 1, memStatus: 3, involvedWorkers: [asha] });
  press('Step 4 of 4');
  await wait();
  fireEvent.changeText(screen.getByPlaceholderText('Type to Add more worker'), 'ash');
  await wait();
  await wait();
  press('Asha Roy(SPR)');
  expect(useNotice.getState().text).toBe('Asha Roy is already selected');
  press('Close');
  await wait();
  press('Remove Asha Roy');
  fireEvent.changeText(screen.getByPlaceholderText('Type any SPR/ADJ/JK name'), 'ash');
  await wait();
  await wait();
  press('Close');
  await wait();

  const comments = screen.getByLabelText('Comments*', { includeHiddenElements: true });
  fireEvent.changeText(comments, 'DIED *');
  fireEvent.changeText(comments, 'DIED * #');
  press('Submit');
  await wait();
  screen.getByText('Please search and select worker from sheet');
  expect(requests.some(({ method }) => method === 'PATCH')).toBe(false);
  fireEvent.changeText(screen.getByPlaceholderText('Type any SPR/ADJ/JK name'), '');
  expect(screen.queryByRole('alert')).toBeNull();
  press('Submit');
  await wait();
  const filed = requests.find(({ method }) => method === 'PATCH');
  expect(JSON.parse(String(filed?.body))).toMatchObject({
    involvedWorkers: [],
    comments: 'DIED *',
  });
});

test('the form can’t be edited while its correction is being sent', async () => {
  const user = userEvent.setup();
  let answer = () => {};
  playOpenRecord(
    () => new Promise((resolve) => (answer = () => resolve(sealed({ message: 'No' }, 409)))),
  );
  await openForm({ memberKey: 1, memStatus: 3, comments: 'DIED' });
  press('Step 4 of 4');
  await wait();
  press('Submit');
  await wait();
  const comments = screen.getByLabelText('Comments*', { includeHiddenElements: true });
  await user.type(comments, ' IN MAY');
  expect(comments).toHaveDisplayValue('DIED');
  answer();
  await wait();
  await user.type(comments, ' IN MAY');
  expect(comments).toHaveDisplayValue('DIED IN MAY');
});

test.each<[string, search: Parameters<typeof sealed>, told: string]>([
  [
    'a colleague was first',
    // The search hits another member too.
    [{ data: [{ memberKey: 11 }, { memberKey: 1, recordStatus: 2, updatedBy: 7 }] }],
    'Bimal Das has corrected this record already. Nothing was sent.',
  ],
  ['the service is out of reach', [{ message: 'Down' }, 502], 'Down'],
])('when %s, nothing is sent and nothing typed is lost', async (_, search, told) => {
  const requests = playService(({ url }) =>
    url.endsWith('/membersSearch')
      ? sealed(...search)
      : sealed({ data: url.endsWith('?state=ASSAM') ? [{ updatedByFWName: 'Bimal Das' }] : [] }),
  );
  const show = jest.fn();
  toastRef.current = { show };
  await openForm({ memberKey: 1, memStatus: 3, recommendedState: 'ASSAM' });
  press('Step 4 of 4');
  await wait();
  fireEvent.changeText(screen.getByLabelText('Comments*'), 'DIED');
  press('Submit');
  await wait(20_000);
  expect(show).toHaveBeenCalledWith(expect.objectContaining({ type: 'error', text: told }));
  expect(requests.filter(({ method }) => method === 'PATCH')).toEqual([]);
  expect(screen.getByLabelText('Comments*')).toHaveDisplayValue('DIED');
});

test.each([
  ['Quit', () => press('Quit')],
  [
    'a reset of its stack',
    () =>
      act(() => navigationRef.dispatch(CommonActions.reset({ routes: [{ name: 'Elsewhere' }] }))),
  ],
])('%s asks before it gives up a half-filled correction', async (_, leave) => {
  await openForm({ memberKey: 1 });
  fireEvent.changeText(suggestedName(), 'Usha');
  leave();
  await wait();
  press('Yes, leave');
  await wait();
  expect(navigationRef.getCurrentRoute()?.name).toBe('Elsewhere');
});

test('a worker who leaves while a correction is being sent is warned, and later told the outcome', async () => {
  let answer = () => {};
  playOpenRecord(
    () => new Promise((resolve) => (answer = () => resolve(sealed({ message: 'Filed' })))),
  );
  const show = jest.fn();
  toastRef.current = { show };
  await openForm({ memberKey: 1, memStatus: 3 });
  press('Step 4 of 4');
  await wait();
  fireEvent.changeText(screen.getByLabelText('Comments*'), 'DIED');
  press('Submit');
  await wait();
  press('Back');
  await wait();
  screen.getByText(/if it doesn’t arrive/);
  press('Yes, leave');
  await wait();
  expect(navigationRef.getCurrentRoute()?.name).toBe('Elsewhere');
  answer();
  await wait();
  expect(show).toHaveBeenCalledWith(expect.objectContaining({ text: 'Correction of 1: Filed' }));
});

describe('addresses', () => {
  const KRISHNAGAR = { NADIA: { po: ['KRISHNAGAR'] } };
  const places: Record<string, PincodeLookup> = {
    741101: { 'WEST BENGAL': KRISHNAGAR },
    785001: { ASSAM: { JORHAT: { po: ['JORHAT'] } } },
    744444: { 'WEST BENGAL': KRISHNAGAR, ASSAM: { CACHAR: { po: ['SILCHAR'] } } },
  };
  const home = {
    permanentAddressLine1: '12, STATION ROAD',
    permanentPin: '741101',
    permanentState: 'WEST BENGAL',
    permanentDistrict: 'NADIA',
    permanentPO: 'KRISHNAGAR',
  };

  /** Opens the address step for a deceased member, whose other steps require only a comment. */
  async function openAddresses(record: Partial<MemberUpdateRecord>, slowPin?: string) {
    const requests = playOpenRecord(async ({ method, url }) => {
      const pin = url.split('/').pop()!;
      if (pin === slowPin) await new Promise((resolve) => setTimeout(resolve, 5000));
      return sealed(method === 'PATCH' ? { message: 'Filed' } : { data: places[pin] });
    });
    await openForm({ memberKey: 1, memStatus: 3, comments: 'DIED', ...record });
    press('Step 3 of 4');
    await wait();
    return async () => {
      press('Next');
      await wait();
      press('Submit');
      await wait();
      return JSON.parse(String(requests.find(({ method }) => method === 'PATCH')?.body));
    };
  }

  const pinOf = (kind: 'Permanent' | 'Present') =>
    screen.getByPlaceholderText(`Enter ${kind} PINCODE`);
  const same = () => screen.getByRole('checkbox', { name: 'Same as permanent address' });

  test('opening the step fills in a missing state, but changes no stored part of an address', async () => {
    const known = { permanentPin: '', permanentState: 'ODISHA', permanentDistrict: 'PURI' };
    const present = { presentAddressLine1: home.permanentAddressLine1, presentPin: '785001' };
    const file = await openAddresses({ ...home, ...known, ...present });
    expect(same()).not.toBeChecked();
    expect(await file()).toMatchObject({ ...known, ...present, presentState: 'ASSAM' });
  });

  test('a change of the permanent address also changes the present one while both are the same', async () => {
    const file = await openAddresses({ ...home, presentAddressLine1: home.permanentAddressLine1 });
    expect(same()).toBeChecked();
    fireEvent.changeText(pinOf('Permanent'), '785001');
    await wait();
    const jorhat = { Pin: '785001', State: 'ASSAM', District: 'JORHAT', PO: 'JORHAT' };
    const body = await file();
    for (const [part, value] of Object.entries(jorhat)) {
      expect([body[`permanent${part}`], body[`present${part}`]]).toEqual([value, value]);
    }
  });

  test('the "Next" button waits for the places of a typed PIN, and those of an older PIN are ignored', async () => {
    const file = await openAddresses(home, '744444');
    fireEvent.changeText(pinOf('Present'), '744444');
    await wait();
    expect(screen.getByRole('button', { name: 'Next' })).toBeDisabled();
    fireEvent.changeText(pinOf('Present'), '785001');
    await wait(6000);
    expect(await file()).toMatchObject({ presentPin: '785001', presentState: 'ASSAM' });
  });

  test('a PIN that is left before its places arrive gets its own places, not those of the former PIN', async () => {
    const file = await openAddresses(home, '785001');
    fireEvent.changeText(pinOf('Permanent'), '785001');
    await wait();
    press('Previous');
    await wait();
    press('Next');
    await wait(6000);
    expect(await file()).toMatchObject({ permanentPin: '785001', permanentState: 'ASSAM' });
  });
});
