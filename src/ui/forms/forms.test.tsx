import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { useForm } from '@/common/form';
import { letters, phoneDigits, plainSigns, rupees } from '@/common/input';
import { navigationRef, openByName } from '@/common/navigation';
import { isFilled } from '@/common/rules';
import { toastRef } from '@/common/toast';
import { useBackHandler } from '@/common/use-back-handler';

import { press, pressBack, wait } from '../../../tests/screen';
import { PrimaryButton } from '../buttons';
import { OverlayHost } from '../layers/overlay';
import { Sheet } from '../layers/sheet';
import { PrimaryText } from '../text';
import { OnePageForm } from './one-page-form';
import { StepForm, type Step, type StepProps } from './step-form';
import { TextInput } from './text-input';
import { useBlockSubmit } from './use-block-submit';
import { useLeaveQuestion } from './use-leave-question';

type Entry = { pin: string; state: string };
const empty: Entry = { pin: '', state: '' };
const sent = jest.fn();
beforeEach(() => sent.mockClear());

/** Finds a PIN's state one second after the last key. */
function Place({ form }: StepProps<Entry>) {
  const { pin, state } = form.state.data;
  const [looking, setLooking] = useState(false);
  useBlockSubmit(looking);
  return (
    <>
      <TextInput
        label="PIN"
        value={pin}
        error={form.state.errors.pin}
        onChangeText={(text) => {
          form.setFields({ pin: text, state: '' });
          setLooking(true);
          setTimeout(() => {
            form.setField('state', `State of ${text}`);
            setLooking(false);
          }, 1000);
        }}
      />
      <PrimaryText>{state}</PrimaryText>
    </>
  );
}

const rules = [{ field: 'pin', test: isFilled, message: 'PIN is required' }] as const;
const Summary = () => <PrimaryText>All right?</PrimaryText>;

const Stack = createStackNavigator();

function play(Screen: () => React.ReactNode) {
  render(
    <NavigationContainer ref={navigationRef}>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen name="Home">{() => <PrimaryText>Home</PrimaryText>}</Stack.Screen>
        <Stack.Screen name="Members">{() => <Screen />}</Stack.Screen>
      </Stack.Navigator>
      <OverlayHost />
    </NavigationContainer>,
  );
  act(() => openByName('Members'));
}

test('a one-page form can’t be sent while its fields look something up', async () => {
  play(function Screen() {
    const form = useForm(empty);
    return (
      <OnePageForm form={form} rules={rules} onSubmit={sent} busy={false}>
        <Place form={form} />
      </OnePageForm>
    );
  });
  press('Submit');
  screen.getByText('PIN is required');
  fireEvent.changeText(screen.getByLabelText('PIN'), '741101');
  press('Submit');
  expect(sent).not.toHaveBeenCalled();
  await wait();
  press('Submit');
  expect(sent.mock.calls).toEqual([[{ pin: '741101', state: 'State of 741101' }]]);
});

/** A form in a sheet. The screen below keeps its data, and back leads from there to "Home". */
function Filing() {
  const form = useForm(empty);
  const [open, setOpen] = useState(false);
  const [step, setStep] = useState(0);
  useBackHandler(true, () => navigationRef.goBack());
  const steps: Step<Entry>[] = [
    { title: 'Place', Fields: Place, rules },
    { title: 'Summary', Fields: Summary },
  ];
  return (
    <>
      <PrimaryButton title="Add" onPress={() => setOpen(true)} />
      <Sheet open={open} onClose={() => setOpen(false)} drag={false} height="90%">
        <StepForm
          form={form}
          steps={steps}
          step={step}
          onStep={setStep}
          onSubmit={sent}
          onLeave={() => setOpen(false)}
          busy={false}
        />
      </Sheet>
      <Question changed={form.changed} />
    </>
  );
}

const Question = ({ changed }: { changed: boolean }) => useLeaveQuestion(changed);

test('back goes through the steps of a form in an open sheet, and leaves the screen once it is closed', async () => {
  play(Filing);
  press('Add');
  await wait();
  fireEvent.changeText(screen.getByLabelText('PIN'), '741101');
  await wait();
  press('Next');
  await wait();
  screen.getByText('All right?');
  pressBack();
  await wait();
  expect(screen.getByLabelText('PIN')).toHaveDisplayValue('741101');
  pressBack();
  await wait();
  expect(screen.queryByLabelText('PIN')).toBeNull();
  pressBack();
  await wait();
  // The half-filled form isn't lost without a question.
  press('Yes, leave');
  await wait();
  screen.getByText('Home');
});

test('a field shows composed words as typed until it is left, but passes them on cleaned at once', () => {
  function Name() {
    const [name, setName] = useState('');
    return (
      <>
        <TextInput
          label="Name"
          clean={(text) => text.toUpperCase()}
          value={name}
          onChangeText={setName}
        />
        <PrimaryButton title={`Take ${name}`} onPress={() => setName('')} />
      </>
    );
  }
  render(<Name />);
  const field = screen.getByLabelText('Name');
  fireEvent.changeText(field, 'kokol');
  expect(field).toHaveDisplayValue('kokol');
  screen.getByRole('button', { name: 'Take KOKOL' });
  fireEvent(field, 'blur');
  expect(field).toHaveDisplayValue('KOKOL');
  fireEvent.changeText(field, 'KOKOLa');
  press('Take KOKOLA');
  expect(field).toHaveDisplayValue('');
});

test('a name field removes Bengali letters, at the latest once it is left, and tells the user why', () => {
  const told = jest.fn();
  toastRef.current = { show: ({ text }) => told(text) };
  const keep = jest.fn();
  render(<TextInput label="Name" clean={letters} value="Asha " onChangeText={keep} />);
  const field = screen.getByLabelText('Name');
  fireEvent.changeText(field, 'Asha দাস');
  expect(keep).toHaveBeenCalledWith('Asha ');
  expect(field).toHaveDisplayValue('Asha ');
  expect(told.mock.calls).toEqual([['Please use English letters and plain signs']]);
  // The keyboard composes the last letter with kept ones: a change now would write them twice.
  fireEvent.changeText(field, 'Asha Raন');
  expect(keep).toHaveBeenLastCalledWith('Asha Ra');
  screen.rerender(<TextInput label="Name" clean={letters} value="Asha Ra" onChangeText={keep} />);
  expect(field).toHaveDisplayValue('Asha Raন');
  fireEvent(field, 'blur');
  expect(field).toHaveDisplayValue('Asha Ra');
});

test('a number loses its separators before it is cut to its length; a name gets ordinary spaces', () => {
  const keep = jest.fn();
  render(<TextInput label="Code" keyboardType="number-pad" maxLength={12} onChangeText={keep} />);
  fireEvent.changeText(screen.getByLabelText('Code'), '1234 5678-9012 3');
  expect(keep).toHaveBeenCalledWith('123456789012');
  expect(screen.getByLabelText('Code').props.maxLength).toBeUndefined();
  // As an iPhone's number pad writes it in Bengali, Hindi and Urdu.
  fireEvent.changeText(screen.getByLabelText('Code'), '১২३४۵۶');
  expect(keep).toHaveBeenLastCalledWith('123456');

  // The last keystroke removes the comma, but no digit.
  const amount = { label: 'Amount', keyboardType: 'decimal-pad', clean: rupees } as const;
  screen.rerender(<TextInput {...amount} value="1,50" onChangeText={keep} />);
  fireEvent.changeText(screen.getByLabelText('Amount'), '1,500');
  expect(keep).toHaveBeenLastCalledWith('1500');

  // Two numbers, as they are stored in some records.
  const phone = { label: 'Phone', keyboardType: 'number-pad', clean: phoneDigits } as const;
  const stored = '91234 56789, 98300 12345';
  screen.rerender(<TextInput {...phone} value={stored} onChangeText={keep} />);
  fireEvent.changeText(screen.getByLabelText('Phone'), `${stored}6`);
  expect(keep).toHaveBeenLastCalledWith('9123456789');

  // A second number, pasted after the first.
  keep.mockClear();
  screen.rerender(<TextInput {...phone} value="9123456789" onChangeText={keep} />);
  fireEvent.changeText(screen.getByLabelText('Phone'), '9123456789033 2456 7890');
  expect(keep).not.toHaveBeenCalled();

  // Deleting the last digit of a foreign number also removes the "+".
  screen.rerender(<TextInput {...phone} value="+9" onChangeText={keep} />);
  fireEvent.changeText(screen.getByLabelText('Phone'), '+');
  expect(keep).toHaveBeenLastCalledWith('');

  // If a longer word replaces a shorter one, the word itself is cut, not the text after it.
  const note = { label: 'Note', multiline: true, maxLength: 13, clean: plainSigns } as const;
  screen.rerender(<TextInput {...note} value="near the tank" onChangeText={keep} />);
  fireEvent.changeText(screen.getByLabelText('Note'), 'beside the tank');
  expect(keep).toHaveBeenLastCalledWith('besi the tank');

  // Copied from two cells of a table, and from a document.
  screen.rerender(<TextInput label="Name" clean={letters} onChangeText={keep} />);
  fireEvent.changeText(screen.getByLabelText('Name'), 'Asha\tRani\u00A0Das');
  expect(keep).toHaveBeenLastCalledWith('Asha Rani Das');
});
