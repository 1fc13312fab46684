import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { press, pressBack, wait } from '../../../tests/screen';
import { PrimaryButton } from '../buttons';
import { TextInput } from '../forms/text-input';
import { useBlockSubmit } from '../forms/use-block-submit';
import { FilterPanel } from './filter-panel';
import { OverlayHost } from './overlay';
import { useFilter } from './use-filter';

const applied = jest.fn();

function Screen() {
  const filter = useFilter({ state: '', name: '' });
  applied(filter.applied.query, filter.icon.badge);
  const { draft, edit, apply } = filter;
  return (
    <>
      <PrimaryButton title="Open" onPress={filter.icon.onPress} />
      <PrimaryButton title="Goa" onPress={() => apply({ state: 'GOA', name: '' })} />
      <FilterPanel {...filter.panel} onSubmit={() => (draft.state ? apply() : false)}>
        <TextInput
          label="State"
          value={draft.state}
          onChangeText={(state) => edit({ state, name: '' })}
        />
        <TextInput
          label="Name"
          value={draft.name}
          onChangeText={(name) => edit({ name })}
          onSubmitEditing={() => apply()}
        />
        <LookUp />
      </FilterPanel>
      <OverlayHost />
    </>
  );
}

/** Has a look-up in flight while it holds a text. */
function LookUp() {
  const [text, setText] = useState('');
  useBlockSubmit(text !== '');
  return <TextInput label="Ritwik" value={text} onChangeText={setText} />;
}

const type = (field: string, text: string) =>
  fireEvent.changeText(screen.getByLabelText(field), text);
const isOpen = () => screen.queryByLabelText('Name') !== null;

async function open() {
  press('Open');
  await wait();
}

beforeEach(() => {
  jest.clearAllMocks();
  render(<Screen />);
});

test('edits survive closing the panel, and count only when they are applied', async () => {
  await open();
  type('Name', 'Das');
  pressBack();
  await wait();
  expect(applied).toHaveBeenLastCalledWith({ state: '', name: '' }, 0);
  await open();
  expect(screen.getByLabelText('Name')).toHaveProp('value', 'Das');
  fireEvent(screen.getByLabelText('Name'), 'submitEditing');
  await wait();
  expect(isOpen()).toBe(false);
  expect(applied).toHaveBeenLastCalledWith({ state: '', name: 'Das' }, 1);
});

test('the keyboard’s search key does nothing while a field looks something up', async () => {
  await open();
  type('Name', 'Das');
  for (const name of ['Dilip', '']) {
    type('Ritwik', name);
    fireEvent(screen.getByLabelText('Name'), 'submitEditing');
    await wait();
    expect([name, isOpen()]).toEqual([name, name !== '']);
  }
});

test('a refused submit leaves the panel open, and the list as it was', async () => {
  await open();
  type('Name', 'Das');
  press('Submit');
  await wait();
  expect(isOpen()).toBe(true);
  expect(applied).toHaveBeenLastCalledWith({ state: '', name: '' }, 0);
  type('State', 'ASSAM');
  press('Submit');
  await wait();
  expect(isOpen()).toBe(false);
  expect(applied).toHaveBeenLastCalledWith({ state: 'ASSAM', name: '' }, 1);
});

test('the fields show a filter that was applied elsewhere; "Clear all" leaves it in force', async () => {
  press('Goa');
  await open();
  expect(screen.getByLabelText('State')).toHaveProp('value', 'GOA');
  press('Clear all');
  expect(screen.getByLabelText('State')).toHaveProp('value', '');
  expect(applied).toHaveBeenLastCalledWith({ state: 'GOA', name: '' }, 1);
});
