import { act, renderHook } from '@testing-library/react-native';

import { deepEqual, filterOutNullValues, removeKeysFromObject, useForm } from './form';
import type { Rule } from './rules';

type Member = {
  name?: string | null;
  workers?: string[];
  born?: Date;
};

const STORED: Member = { name: 'Asha', workers: ['A', 'B'] };

const openForm = (initial: Member = STORED, rules?: Rule<Member>[]) =>
  renderHook(() => useForm(initial, rules)).result;

test('a field counts as changed only while it differs from the stored record', () => {
  const form = openForm();
  act(() => form.current.setField('workers', ['B', 'A']));
  expect(form.current.getPayload(true)).toEqual({ workers: ['B', 'A'] });
  act(() => form.current.setField('workers', ['A', 'B']));
  expect(form.current.getPayload(true)).toEqual({});
  expect(form.current.getPayload()).toEqual(STORED);
});

test('a typed text is sent without the blank that keyboards put behind it, a stored one as it was', () => {
  const form = openForm({ name: 'Asha ' });
  expect(form.current.getPayload()).toMatchObject({ name: 'Asha ' });
  act(() => form.current.setField('name', 'Usha '));
  expect(form.current.getPayload()).toMatchObject({ name: 'Usha' });
});

test('a message stays until its field changes', () => {
  const form = openForm();
  const errors = { name: 'Required', workers: 'Required' };
  act(() => form.current.dispatch({ type: 'SET_ERRORS', errors }));
  act(() => form.current.setField('name', 'Usha'));
  expect(form.current.state.errors).toEqual({ name: '', workers: 'Required' });
});

test('several fields change together, each rule seeing all of them', () => {
  const differs = (name: unknown, { workers }: Member) => !workers?.includes(String(name));
  const form = openForm(STORED, [{ field: 'name', test: differs, message: 'Is a worker' }]);
  act(() => form.current.dispatch({ type: 'SET_FIELDS', fields: { name: 'C', workers: ['C'] } }));
  expect(form.current.state).toMatchObject({
    errors: { name: 'Is a worker', workers: '' },
    dirty: { name: true, workers: true },
  });
});

test('a record that is loaded again unchanged leaves what is being typed as it is', () => {
  const form = openForm();
  act(() => form.current.setField('name', 'Asha '));
  act(() => form.current.dispatch({ type: 'SET_ERRORS', errors: { workers: 'Required' } }));
  const { state } = form.current;
  act(() => form.current.followRecord({ ...STORED }));
  expect(form.current.state).toBe(state);
});

test('a newer record updates every field but the edited ones and those grouped with them', () => {
  const stored = { line: '1, GHAT ROAD', pin: '741101', district: 'NADIA', phone: '5500' };
  const { result: form } = renderHook(() => useForm(stored));
  act(() => form.current.setField('phone', '5501 '));
  act(() => form.current.setFields({ pin: '741102', district: '' }));
  act(() => form.current.setField('district', 'NADIA'));
  const newer = { line: '2, NEW ROAD', pin: '700001', district: 'KOLKATA', phone: '5501' };
  act(() => form.current.followRecord(newer));
  expect(form.current.state.data).toEqual({ ...newer, pin: '741102', district: 'NADIA' });
  expect(form.current.getPayload(true)).toEqual({ pin: '741102', district: 'NADIA' });
  act(() => form.current.followRecord({ ...newer, pin: '741102', district: 'NADIA' }));
  expect(form.current.changed).toBe(false);

  // A field that was set alone still keeps those that the form groups with it.
  act(() => form.current.setInitialData(stored));
  act(() => form.current.setField('district', 'HOOGHLY'));
  act(() => form.current.followRecord(newer, [['pin', 'district']]));
  expect(form.current.state.data).toEqual({ ...newer, pin: '741101', district: 'HOOGHLY' });
});

test('an invalid field stops the form and shows the message of the first rule that it breaks', () => {
  const form = openForm(STORED, [
    { field: 'name', test: () => true, message: 'First' },
    { field: 'name', test: () => false, message: 'Second' },
    { field: 'name', test: () => false, message: 'Third' },
    { field: 'workers', test: () => true, message: 'Fourth' },
  ]);
  let payload;
  act(() => (payload = form.current.handleSubmit()));
  expect(payload).toBeNull();
  expect(form.current.state.errors).toEqual({ name: 'Second' });
});

test('a new record takes the place of the old one, also for a reset', () => {
  const form = openForm();
  act(() => form.current.setInitialData({ name: 'Usha' }));
  act(() => form.current.setField('workers', ['C']));
  act(() => form.current.resetToInitial());
  expect(form.current.state).toMatchObject({ data: { name: 'Usha' }, errors: {}, dirty: {} });
  expect(form.current.state.data).not.toHaveProperty('workers');
});

test('the functions that change the form stay the same when it changes', () => {
  const form = openForm();
  const { setField, setInitialData, resetToInitial } = form.current;
  act(() => setField('name', 'Usha'));
  expect(form.current).toMatchObject({ setField, setInitialData, resetToInitial });
});

test.each([
  ['dates of one instant', new Date(5), new Date(5), true],
  ['dates of two instants', new Date(5), new Date(6), false],
  ['equal records', { a: [{ b: 1 }] }, { a: [{ b: 1 }] }, true],
  ['a record with other members', { a: undefined }, { b: undefined }, false],
  ['a longer list', [1], [1, 2], false],
  ['null and nothing', null, undefined, false],
  ['nothing and an empty text', undefined, '', false],
  ['a number and its text', 1, '1', false],
])('%s, %j and %j, are equal: %s', (_, a, b, equal) => {
  expect(deepEqual(a, b)).toBe(equal);
});

test('a record is sent without the screen’s own fields, and with empty texts for missing values', () => {
  const record = { name: null, age: 0, isEditMode: true, email: undefined };
  const payload = filterOutNullValues(removeKeysFromObject(record, ['isEditMode']));
  expect(payload).toEqual({ name: '', age: 0, email: '' });
});
