import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { toastRef } from '@/common/toast';
import { requestLocationPermissions } from '@/platform/permissions';
import { getCurrentLocation } from '@/session/location';
import { PrimaryButton } from '@/ui/buttons';
import { OverlayHost } from '@/ui/layers/overlay';
import { PrimaryText } from '@/ui/text';

import { press, pressBack, wait } from '../../../tests/screen';
import { playService, sealed } from '../../../tests/service';
import { useMarkDeceased } from './use-mark-deceased';
import { useReach } from './use-reach';

jest.mock('@/platform/permissions', () => ({
  requestLocationPermissions: jest.fn(),
  lacksPreciseLocation: async () => false,
}));
jest.mock('@/session/location', () => ({ getCurrentLocation: jest.fn() }));

const permission = jest.mocked(requestLocationPermissions);
const position = jest.mocked(getCurrentLocation);

const told = jest.fn();
beforeEach(() => {
  told.mockClear();
  toastRef.current = { show: ({ text }) => told(text) };
  permission.mockReset().mockResolvedValue(true);
  position.mockReset().mockResolvedValue({ lat: '23.4', long: '88.5' });
});

type Member = { serial: string; code: string; name: string; reachedBy?: string };

const asha: Member = { serial: '110001', code: 'P1', name: 'Asha', reachedBy: 'Sumitra Das' };
const bimal: Member = { serial: '110002', code: 'P2', name: 'Bimal' };

const renew = () => {};

/** A list like those of the features. */
function Defaulters() {
  const [rows, setRows] = useState([asha, bimal]);
  const remove = (serial: Member['serial'] | number) =>
    setRows((now) => now.filter((row) => row.serial !== serial));
  const memberOf = (row: Member) => row;
  const { reach, layers } = useReach({
    memberOf,
    notice: 'Only on the spot',
    isReached: async () => false,
    onReached: remove,
    renew,
  });
  const deceased = useMarkDeceased({ memberOf, onMarked: ({ serial }) => remove(serial), renew });
  return (
    <>
      <PrimaryText>{`List: ${rows.map(({ name }) => name).join(' ')}`}</PrimaryText>
      {[asha, bimal].map((row) => (
        <PrimaryButton key={row.name} title={`Reach ${row.name}`} onPress={() => reach(row)} />
      ))}
      <PrimaryButton title="Deceased" onPress={() => deceased.mark(asha)} />
      {layers}
      {deceased.question}
      <OverlayHost />
    </>
  );
}

async function tap(name: string) {
  press(name);
  await wait();
  await wait();
}

async function leave() {
  pressBack();
  await wait();
}

/** Finds the field even behind the message about a permission. */
const remark = () => screen.queryByLabelText('Remarks', { includeHiddenElements: true });

test('a member is reached once, with position and remark, and leaves the list', async () => {
  const requests = playService(() => sealed({}));
  render(<Defaulters />);
  press('Reach Asha');
  await tap('Reach Asha');
  screen.getByText('Sumitra Das');
  screen.getByText('Only on the spot');
  fireEvent.changeText(remark()!, '  Met at home ');
  press('Confirm Reach');
  await tap('Confirm Reach');
  expect(requests.map(({ url, body }) => [url.split('/v1')[1], JSON.parse(`${body}`)])).toEqual([
    [
      '/touchlist/new',
      { memKey: '110001', memberCode: 'P1', notes: 'Met at home', lat: '23.4', long: '88.5' },
    ],
  ]);
  screen.getByText('Added to reach-list successfully!');
  screen.getByText('List: Bimal');

  await tap('Close');
  await tap('Reach Bimal');
  expect(remark()).toHaveDisplayValue('');
  expect(screen.queryByText('Already Reached By')).toBeNull();
});

test('without location permission the reach dialog stays closed, and a message says where to grant it', async () => {
  permission.mockResolvedValue(false);
  render(<Defaulters />);
  await tap('Reach Asha');
  screen.getByText('Please enable location permission in settings for the app to Login');
  expect(remark()).toBeNull();
});

test.each<[string, () => void, reply: Parameters<typeof sealed>, text?: string, stays?: string]>([
  [
    'no position',
    () => position.mockResolvedValue(null),
    [{}],
    'Please turn on device location',
    'Met',
  ],
  ['a permission taken back', () => permission.mockResolvedValue(false), [{}], undefined, 'Met'],
  ['a refusal', () => {}, [{ message: 'Reached already' }, 400], 'Reached already', undefined],
])('%s leaves the member in the list', async (_, happen, reply, text, stays) => {
  const requests = playService(() => sealed(...reply));
  render(<Defaulters />);
  await tap('Reach Asha');
  fireEvent.changeText(remark()!, 'Met');
  happen();
  await tap('Confirm Reach');
  expect(told.mock.lastCall?.[0]).toBe(text);
  expect(remark()?.props.value).toBe(stays);
  expect(requests).toHaveLength(stays ? 0 : 1);
  screen.getByText('List: Asha Bimal');
});

test('a reach dialog closed while it is sent keeps its remark, and its late answer changes no other one', async () => {
  const answers: ((reply: Parameters<typeof sealed>) => void)[] = [];
  playService(() => new Promise((resolve) => answers.push((reply) => resolve(sealed(...reply)))));
  render(<Defaulters />);
  for (const name of ['Asha', 'Bimal']) {
    await tap(`Reach ${name}`);
    fireEvent.changeText(remark()!, `Met ${name}`);
    await tap('Confirm Reach');
    // The button is disabled, as it couldn't cancel the reach.
    await tap('Cancel');
    expect(remark()).not.toBeNull();
    await leave();
  }
  await tap('Reach Bimal');
  answers[0]([{ message: 'Not now' }, 500]);
  await wait();
  expect(told).toHaveBeenLastCalledWith('Not now');
  expect(remark()).toHaveDisplayValue('Met Bimal');
  await tap('Cancel');
  await tap('Reach Asha');
  expect(remark()).toHaveDisplayValue('Met Asha');
  answers[1]([{}]);
  await wait();
  expect(told).toHaveBeenLastCalledWith('Added to reach-list successfully!');
  expect(remark()).toHaveDisplayValue('Met Asha');
  screen.getByText('List: Asha');

  await tap('Confirm Reach');
  await leave();
  answers[2]([{}]);
  await wait();
  screen.getByText('List:');
  // The success panel would cover what the user is doing now.
  expect(screen.queryByText('Added to reach-list successfully!')).toBeNull();
  expect(told).toHaveBeenCalledTimes(3);
});

test('a member is filed as deceased after a question', async () => {
  const replies = [sealed({ message: 'Not now' }, 500), sealed({})];
  const requests = playService(() => replies.shift()!);
  render(<Defaulters />);
  await tap('Deceased');
  screen.getByText('Are You sure you want to mark Asha as dead ?');
  await tap('Yes, mark deceased');
  screen.getByText('List: Asha Bimal');
  await tap('Yes, mark deceased');
  screen.getByText('List: Bimal');
  expect(requests.map(({ url, body }) => [url.split('/v1')[1], body])).toEqual(
    Array(2).fill(['/update/member/memstatus/110001', '{}']),
  );
  expect(told.mock.calls).toEqual([['Not now'], ['Successfully mark as Inactive']]);
  expect(screen.queryByText('Yes, mark deceased')).toBeNull();
});
