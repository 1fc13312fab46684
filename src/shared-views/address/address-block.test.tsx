import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { create } from 'zustand';

import { toastRef } from '@/common/toast';
import { USER_SERVICE } from '@/session/context';
import { OverlayHost } from '@/ui/layers/overlay';

import { addressRules as countries } from '../../../local-service/places';
import { press, wait, WithQueries } from '../../../tests/screen';
import { playService, sealed } from '../../../tests/service';
import { AddressBlock, type BlockOptions } from './address-block';
import type { Address } from './records';

const session = {
  attributesDetails: countries,
  refreshDate: [{ configName: 'KXSP_RECV_COUNTRIES', date: "['NEPAL', 'UNITED ARAB EMIRATES']" }],
} as never;

const empty: Address = { line: '', pin: '', state: '', district: '' };
const useAddress = create(() => empty);

function Form(options: BlockOptions) {
  return (
    <AddressBlock
      kind="Present"
      address={useAddress()}
      errors={{}}
      onChange={(changes) => useAddress.setState(changes)}
      {...options}
    />
  );
}

async function open(stored: Partial<Address>, options?: BlockOptions) {
  useAddress.setState({ ...empty, ...stored }, true);
  render(
    <USER_SERVICE value={session}>
      <Form {...options} />
      <OverlayHost />
    </USER_SERVICE>,
    { wrapper: WithQueries },
  );
  await wait();
}

async function typePin(pin: string) {
  fireEvent.changeText(screen.getByLabelText('PINCODE'), pin);
  await wait(5000);
}

const NADIA = { pin: '741101', state: 'WEST BENGAL', district: 'NADIA', po: 'GHURNI' };
const places = {
  741101: { 'WEST BENGAL': { NADIA: { po: ['KRISHNAGAR', 'GHURNI'] } } },
  785001: { ASSAM: { JORHAT: { po: ['JORHAT'] } } },
};
const placesAt = (url: string) => sealed({ data: places[url.split('/').pop() as never] });

test('a PIN that could not be looked up has no places until it is looked up again', async () => {
  let connected = true;
  playService(({ url }) => (connected ? placesAt(url) : 'no connection'));
  await open(NADIA);
  const told = jest.fn();
  toastRef.current = { show: told };
  connected = false;
  await typePin('785001');
  expect(useAddress.getState()).toMatchObject({ pin: '785001', state: '', district: '', po: '' });
  const text = 'Unable to reach the server. Check your connection.';
  screen.getByText(text);
  expect(told).toHaveBeenCalledWith(expect.objectContaining({ type: 'error', text }));

  connected = true;
  press('Look up PINCODE again');
  await wait();
  expect(useAddress.getState()).toMatchObject({ state: 'ASSAM', district: 'JORHAT', po: 'JORHAT' });
});

test.each([
  ['can’t be looked up', 'no connection' as const],
  ['isn’t known', sealed({ message: 'None' })],
])('a stored address keeps its places if its PIN %s', async (_, reply) => {
  playService(() => reply);
  await open(NADIA);
  await wait(5000);
  expect(useAddress.getState()).toMatchObject(NADIA);
});

test.each([
  ['can go with a digit of their PIN', false, '74110', ''],
  ['stay until another PIN is whole', undefined, '74110', 'NADIA'],
  ['go with an emptied PIN', undefined, '', ''],
  ['can stay without a PIN', 'always' as const, '', 'NADIA'],
])('while a PIN is edited, the state and district %s', async (_, keepsPlaces, typed, district) => {
  playService(({ url }) => placesAt(url));
  await open(NADIA, { keepsPlaces });
  await typePin(typed);
  expect(useAddress.getState().district).toBe(district);
  await typePin('999999');
  expect(useAddress.getState()).toMatchObject({ state: '', district: '', po: '' });
  // 999999 is unknown, so it was mistyped: editing it brings the former places back.
  await typePin('99999');
  expect(useAddress.getState().district).toBe(keepsPlaces === false ? '' : district);
});

test.each([false, undefined, 'always' as const])(
  'a retyped PIN restores the places chosen before, but only in the same record (keepsPlaces: %s)',
  async (keepsPlaces) => {
    playService(({ url }) => placesAt(url));
    await open(NADIA, { keepsPlaces });
    for (const typed of ['74110', '', '999999']) {
      await typePin(typed);
      await typePin(NADIA.pin);
      expect(useAddress.getState()).toMatchObject(NADIA);
    }
    act(() => useAddress.setState({ ...empty, po: '' }));
    await typePin(NADIA.pin);
    expect(useAddress.getState()).toMatchObject({ ...NADIA, po: '' });
  },
);

const MISPLACED = { ...NADIA, state: 'ASSAM', district: 'JORHAT', po: 'JORHAT' };
const UNKNOWN = { ...NADIA, pin: '741199' };
// The PIN has two post offices, and none is chosen yet.
const CORRECTED = { ...NADIA, po: null };

test.each([
  ['has its own places in the place of wrong ones', 0, MISPLACED, CORRECTED],
  ['has them on a slow line, too', 3000, MISPLACED, CORRECTED],
  ['keeps those that no look-up can judge', 0, UNKNOWN, UNKNOWN],
])('in an address with stored places, a retyped PIN %s', async (_, ms, stored, then) => {
  let connected = true;
  playService(async ({ url }) => {
    await new Promise((resolve) => setTimeout(resolve, ms));
    return connected ? placesAt(url) : 'no connection';
  });
  await open(stored);
  // The response for the first whole PIN may arrive after the next typing mistake.
  for (const typed of ['74110', stored.pin, '7411', stored.pin]) {
    fireEvent.changeText(screen.getByLabelText('PINCODE'), typed);
    await wait(100);
  }
  await wait(5000);
  expect(useAddress.getState()).toMatchObject(then);

  act(() => useAddress.setState(stored));
  connected = false;
  await typePin('74110');
  await typePin(stored.pin);
  await wait(20_000);
  expect(useAddress.getState()).toMatchObject(stored);
  connected = true;
  press('Look up PINCODE again');
  await wait(5000);
  expect(useAddress.getState()).toMatchObject(then);
});

test('a PIN look-up that ends after another record was loaded leaves that record unchanged', async () => {
  playService(async ({ url }) => {
    await new Promise((resolve) => setTimeout(resolve, 3000));
    return placesAt(url);
  });
  await open({ po: '' });
  fireEvent.changeText(screen.getByLabelText('PINCODE'), '785001');
  act(() => useAddress.setState(NADIA));
  await wait(9000);
  expect(useAddress.getState()).toMatchObject(NADIA);
});

test('an address abroad has the field labels and the places of its country', async () => {
  const requests = playService(({ url }) =>
    sealed({
      data: url.includes('districts')
        ? [{ district_name: 'KATHMANDU' }, { district_name: 'LALITPUR' }]
        : [{ stateName: 'BAGMATI' }, { stateName: 'KOSHI' }],
    }),
  );
  await open({ ...NADIA, country: 'INDIA' });
  requests.length = 0;
  for (const name of ['Country INDIA', 'NEPAL', 'PROVINCE select State', 'BAGMATI']) {
    press(name);
    await wait();
  }
  expect(screen.queryByPlaceholderText(/Enter Present/)).toBeNull();
  press('DISTRICT Select district');
  await wait();
  press('LALITPUR');
  await wait();
  expect(useAddress.getState()).toMatchObject({
    country: 'NEPAL',
    pin: '',
    state: 'BAGMATI',
    district: 'LALITPUR',
  });
  expect(requests.map(({ url }) => url.split('/foreign/')[1])).toEqual([
    'states?country=NEPAL',
    'districts?country=NEPAL&state=BAGMATI',
  ]);

  press('Country NEPAL');
  await wait();
  press('UNITED ARAB EMIRATES');
  await wait();
  screen.getByLabelText('PIN code');
});

test('with anyPlace, a chosen state clears a half-typed PIN, and fills in its district if it has only one', async () => {
  const lists = {
    states: [{ stateName: 'ASSAM' }, { stateName: 'GOA' }],
    GOA: [{ district_name: 'NORTH GOA' }],
    ASSAM: [{ district_name: 'JORHAT' }, { district_name: 'CACHAR' }],
  };
  playService(({ url }) => sealed({ data: lists[url.split('/').pop() as never] }));
  // A new form holds nothing yet.
  await open({ pin: undefined }, { anyPlace: true, clearedFirst: ['district'] });
  await typePin('7411');
  press('STATE select State');
  await wait();
  press('GOA');
  await wait();
  expect(useAddress.getState()).toMatchObject({ pin: '', state: 'GOA', district: 'NORTH GOA' });
  press('STATE GOA');
  await wait();
  press('ASSAM');
  await wait();
  expect(useAddress.getState()).toMatchObject({ state: 'ASSAM', district: null });
});
