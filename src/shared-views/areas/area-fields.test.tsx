import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ComponentProps } from 'react';
import { create } from 'zustand';

import { USER_SERVICE } from '@/session/context';
import type { AreaScope } from '@/session/permissions';
import { OverlayHost } from '@/ui/layers/overlay';

import { press, wait, WithQueries } from '../../../tests/screen';
import { playService, sealed } from '../../../tests/service';
import { AreaFields } from './area-fields';
import type { Area } from './records';

const home = { state_name: 'ASSAM', district_name: 'JORHAT' };
const atHome = { state: 'ASSAM', district: 'JORHAT' };

const useArea = create(() => ({}) as Area);

function Fields(props: Partial<ComponentProps<typeof AreaFields>>) {
  return (
    <AreaFields {...props} area={useArea()} onChange={(area) => useArea.setState(area, true)} />
  );
}

function open(props?: ComponentProps<typeof Fields>) {
  useArea.setState({}, true);
  render(
    <USER_SERVICE value={{ userInfo: home } as never}>
      <Fields {...props} />
      <OverlayHost />
    </USER_SERVICE>,
    { wrapper: WithQueries },
  );
}

async function choose(field: string, row: string) {
  press(field);
  await wait();
  press(row);
  await wait();
}

const grant: AreaScope = {
  states: ['ODISHA', 'ASSAM'],
  districts: [
    { state: 'ODISHA', districts: ['PURI'] },
    { state: 'ASSAM', districts: [] },
  ],
  hasAllStates: false,
  hasMultipleStates: true,
};

/** Some lists hold rows, some plain names, and some of these are missing. */
const service = () =>
  playService(({ url }) => {
    if (url.endsWith('/states'))
      return sealed({ data: [{ stateName: 'GOA' }, { stateName: 'ASSAM' }] });
    if (url.endsWith('/GOA')) return sealed({ message: 'Out of order' }, 500);
    if (url.includes('/pincodes/')) return sealed({ data: [{ pincode: 785001 }] });
    return sealed({ data: ['', { district_name: null }, 'CACHAR', { district_name: 'JORHAT' }] });
  });

test('places that the rights name are offered without a request, and only the others are loaded', async () => {
  const requests = service();
  open({ grant });
  await choose('State (Select state)', 'ODISHA');
  await choose('District (Select district)', 'PURI');
  expect(requests).toEqual([]);
  await choose('State ODISHA', 'ASSAM');
  expect(useArea.getState()).toEqual({ state: 'ASSAM' });
  await choose('District (Select district)', 'CACHAR');
  expect(requests).toHaveLength(1);
});

test('a state whose districts fail to load doesn’t offer those of the state chosen before', async () => {
  service();
  open();
  await choose('State (Select state)', 'ASSAM');
  await choose('State ASSAM', 'GOA');
  press('District (Select district)');
  await wait();
  screen.getByText('Out of order');
  expect(screen.queryByText('JORHAT')).toBeNull();
});

test.each([
  ['only', 'ODISHA', 'PURI'],
  ['only', 'ASSAM', undefined],
  ['named', 'ODISHA', 'PURI'],
  ['named', 'ASSAM', undefined],
  ['first', 'ASSAM', 'CACHAR'],
  ['own', 'ASSAM', 'JORHAT'],
] as const)('with "%s", %s fills in the district %s', async (defaultDistrict, state, district) => {
  service();
  open({ grant, defaultDistrict });
  await choose('State (Select state)', state);
  expect(useArea.getState()).toEqual({ state, district });
});

test('with “named”, only a district can be cleared, and only where the whole state is granted', async () => {
  service();
  open({ grant, defaultDistrict: 'named' });
  await choose('State (Select state)', 'ASSAM');
  await choose('District (Select district)', 'CACHAR');
  expect(screen.queryByRole('button', { name: 'Clear State' })).toBeNull();
  press('Clear District');
  expect(useArea.getState()).toEqual({ state: 'ASSAM' });
  await choose('State ASSAM', 'ODISHA');
  expect(screen.queryByRole('button', { name: 'Clear District' })).toBeNull();
});

test.each([
  ['in every state can clear it', { ...grant, hasAllStates: true }, expect.anything()],
  ['in some states can only choose another one', grant, null],
])('where the first district is filled in, a user who works %s', async (_, granted, cross) => {
  service();
  open({ grant: granted, defaultDistrict: 'first' });
  await choose('State (Select state)', 'ASSAM');
  expect(screen.queryByRole('button', { name: 'Clear District' })).toEqual(cross);
  await choose('District CACHAR', 'JORHAT');
  expect(useArea.getState().district).toBe('JORHAT');
});

test.each([
  ['disappears once the only granted state is chosen', ['ODISHA'], null],
  ['stays if several states are granted', ['ODISHA', 'ASSAM'], expect.anything()],
])('with hidesOnlyState, the state field %s', async (_, states, field) => {
  service();
  open({ grant: { ...grant, states }, hidesOnlyState: true });
  await choose('State (Select state)', 'ODISHA');
  expect(screen.queryByText('ODISHA')).toEqual(field);
  screen.getByText('(Select district)');
});

test('a PIN code is chosen from those of its district, and is cleared when the district changes', async () => {
  service();
  open({ grant, defaultDistrict: 'own', pin: 'picked', furtherPins: ['Unknown'] });
  await choose('State (Select state)', 'ASSAM');
  await choose('Pincode (Select pincode)', '785001');
  expect(useArea.getState().pin).toBe('785001');
  await choose('Pincode 785001', 'Unknown');
  await choose('District JORHAT', 'CACHAR');
  expect(useArea.getState()).toEqual({ state: 'ASSAM', district: 'CACHAR' });
});

test.each([
  ['has one district', { ASSAM: { CACHAR: {} } }, { state: 'ASSAM', district: 'CACHAR' }],
  ['has several', { GOA: { 'NORTH GOA': {}, 'SOUTH GOA': {} } }, { state: 'GOA' }],
  ['has the chosen one, too', { ASSAM: { CACHAR: {}, JORHAT: {} } }, atHome],
  ['is unknown', undefined, atHome],
])(
  'a typed PIN code that %s leaves the chosen places alone until it has been looked up',
  async (_, data, end) => {
    playService(({ url }) => sealed({ data: url.endsWith('/785001') ? data : [] }));
    open({ pin: 'typed' });
    act(() => useArea.setState(atHome, true));
    const type = (pin: string) => fireEvent.changeText(screen.getByLabelText('Pincode'), pin);
    type('78500');
    await wait();
    expect(useArea.getState()).toEqual({ ...atHome, pin: '78500' });
    type('785001');
    expect(useArea.getState()).toEqual({ ...atHome, pin: '785001' });
    await wait();
    expect(useArea.getState()).toEqual({ ...end, pin: '785001' });
  },
);
