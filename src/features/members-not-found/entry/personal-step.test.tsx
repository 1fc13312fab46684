import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useEffect } from 'react';

import { useForm } from '@/common/form';
import { useNotice } from '@/common/notice';
import { toastRef } from '@/common/toast';
import { OverlayHost } from '@/ui/layers/overlay';

import { press, pressBack, wait, WithQueries } from '../../../../tests/screen';
import { playService, sealed } from '../../../../tests/service';
import type { KXNFForm } from '../records';
import { PersonalInfo } from './personal-step';

let data: KXNFForm;

function Step({ record }: { record: KXNFForm }) {
  const form = useForm(record);
  const { followRecord } = form;
  useEffect(() => followRecord(record), [record, followRecord]);
  useEffect(() => {
    data = form.state.data;
  });
  return <PersonalInfo form={form} />;
}

const draw = (record: KXNFForm) => (
  <>
    <Step record={record} />
    <OverlayHost />
  </>
);
const open = (record: KXNFForm) => render(draw(record), { wrapper: WithQueries });

const type = (label: string, text: string) =>
  fireEvent.changeText(screen.getByLabelText(label), text);

const kamala = {
  mem_key: '51',
  mem_name: 'Kamala',
  mem_surname: 'Das',
  mem_last_transaction_date: '5 Mar 2024',
};

/** One wait for the response, one until the layer that it opens takes presses. */
async function answered() {
  await wait();
  await wait();
}

async function pickKamala() {
  type('Family code*', '500000000000');
  await answered();
  fireEvent.press(screen.getByRole('radio'));
  press('Proceed');
  await wait();
}

test('a person of one family is never filed with the code of another', async () => {
  let allow = () => {};
  playService(({ url }) => {
    if (url.includes('/verifyMembers/')) return sealed({ data: [kamala] });
    return new Promise((resolve) => {
      allow = () => resolve(sealed({ data: { isAllowed: true } }));
    });
  });
  open({ dikshyarthiFName: 'Kamala', dikshyarthiLName: 'Das' });

  await pickKamala();
  // A race: the code changes while the check of the person is in flight.
  type('Family code*', '50000000000');
  allow();
  await wait();
  expect(data).toMatchObject({ familyCode: '50000000000', phlMemCode: '' });

  await pickKamala();
  allow();
  await wait();
  expect(data).toMatchObject({ phlMemCode: '51', phlMemName: 'Kamala', phlMemSurname: 'Das' });
  type('Family code*', '500000000001');
  await wait();
  expect(data).toMatchObject({ phlMemCode: '', phlMemName: '', phlMemSurname: '' });
});

test('a person who may not be filed stays unverified, and the service’s reason is shown', async () => {
  playService(({ url }) =>
    url.includes('/verifyMembers/')
      ? sealed({ data: [kamala] })
      : sealed({ data: { isAllowed: false, message: 'She is in KX already' } }),
  );
  open({ dikshyarthiFName: 'Kamala' });
  await pickKamala();
  expect(useNotice.getState()).toMatchObject({ open: true, text: 'She is in KX already' });
  expect(data.phlMemCode).toBe('');
});

test('a family code is not looked up before a name is entered', async () => {
  const requests = playService(() => sealed({ data: [kamala] }));
  open({});
  type('Family code*', '500000000000');
  await wait();
  expect(requests).toEqual([]);
});

test('a surname counts once it is picked, or taken as it was typed', async () => {
  const known: Record<string, string[]> = { Das: ['Das', 'Dasgupta'], Zut: [] };
  const asked: string[] = [];
  let fails = true;
  playService(({ url }) => {
    const input = new URL(url).searchParams.get('input')!;
    asked.push(input);
    if (!fails) return sealed({ data: known[input] });
    fails = false;
    return sealed({ message: 'Out of order' }, 500);
  });
  open({});
  const surname = "Dikshyarthi's Last name";

  type(surname, 'D4a.s');
  await answered();
  // A failure isn't taken for "no such surname".
  type(surname, 'Da');
  type(surname, 'Das');
  await answered();
  expect(data.dikshyarthiLName).toBe('');
  press('Dasgupta');
  await answered();
  expect(data.dikshyarthiLName).toBe('Dasgupta');

  type(surname, 'Dasgupt');
  expect(data.dikshyarthiLName).toBe('');
  type(surname, 'Zut');
  await answered();
  press('Take “Zut”');
  await answered();
  expect(data.dikshyarthiLName).toBe('Zut');

  type(surname, 'Das');
  await answered();
  expect(screen.queryByText('Take “Das”')).toBeNull();
  type(surname, 'Das-Sarkar');
  await wait();
  press('Take “DasSarkar”');
  await answered();
  expect(data.dikshyarthiLName).toBe('DasSarkar');
  expect(asked).toEqual(['Das', 'Das', 'Zut']);

  type(surname, 'De');
  expect(data.dikshyarthiLName).toBe('De');
  // A busy phone hands over several keys before React renders.
  act(() => ['D', 'Da', 'Das'].forEach((typed) => type(surname, typed)));
  expect(data.dikshyarthiLName).toBe('');
});

test('the sheet of surnames opens with the search, and not again with its response', async () => {
  let answer = () => {};
  playService(
    () => new Promise((resolve) => (answer = () => resolve(sealed({ data: ['Sen', 'Sengupta'] })))),
  );
  open({});
  const surname = "Guardian's Last name";
  type(surname, 'De ');
  expect(screen.queryByText('Searching...')).toBeNull();
  type(surname, 'Sen');
  screen.getByText('Searching...');
  await wait();
  pressBack();
  await wait();
  answer();
  await wait();
  expect(screen.queryByText('Sengupta')).toBeNull();

  type(surname, 'Se');
  type(surname, 'Sen');
  screen.getByText('Searching...');
  await answered();
  press('Sengupta');
  expect(data.guardianLName).toBe('Sengupta');

  const show = jest.fn();
  toastRef.current = { show };
  type(surname, 'Se');
  type(surname, 'Sen');
  await answered();
  press('Close');
  expect(data.guardianLName).toBe('');
  expect(show).toHaveBeenCalledWith({ type: 'error', text: 'Select surname for Guardian :' });
});

test('a surname from a renewed record is shown, unless its field is being edited', () => {
  const own = "Dikshyarthi's Last name";
  const guardians = "Guardian's Last name";
  open({ dikshyarthiLName: 'Das', guardianLName: 'Das' });
  type(own, 'Dasg');
  screen.rerender(draw({ dikshyarthiLName: 'Roy', guardianLName: 'Roy' }));
  expect(screen.getByLabelText(own)).toHaveDisplayValue('Dasg');
  expect(screen.getByLabelText(guardians)).toHaveDisplayValue('Roy');
  expect(data).toMatchObject({ dikshyarthiLName: '', guardianLName: 'Roy' });
});

test('a ritwik’s code is cleared when his picked name is edited', () => {
  open({ ritwickName: 'Dilip Roy', ritwickCode: 'RC1' });
  type("Ritwik's name", 'Dilip Ro');
  expect(data).toMatchObject({ ritwickName: 'Dilip Ro', ritwickCode: '' });
});
