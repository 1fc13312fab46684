import { render, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { OverlayHost } from '@/ui/layers/overlay';

import { press, wait, WithQueries } from '../../../tests/screen';
import type { WorkerListItem } from './lists';
import { WorkersField } from './workers-field';

const worker = (fullName: string, ritwikCode: string) => ({ fullName, ritwikCode });

function Field({ stored }: { stored: WorkerListItem[] }) {
  const [chosen, setChosen] = useState(stored);
  return (
    <>
      <WorkersField
        chosen={chosen}
        onChange={setChosen}
        placeholder="Add worker"
        searchPlaceholder="Search worker name"
        onTwice={() => {}}
      />
      <OverlayHost />
    </>
  );
}

const shown = () =>
  screen
    .queryAllByRole('button', { name: /^Remove / })
    .map((button) => button.props.accessibilityLabel);

test('a worker is removed as often as he stands there, one without a code alone', async () => {
  const stored = [
    worker('Asha Roy', 'R1'),
    worker('Bimal', ''),
    worker('A. Roy', 'R1'),
    worker('Gopal', ''),
  ];
  render(<Field stored={stored} />, { wrapper: WithQueries });
  press('Remove Asha Roy');
  await wait();
  expect(shown()).toEqual(['Remove Bimal', 'Remove Gopal']);
  press('Remove Gopal');
  expect(shown()).toEqual(['Remove Bimal']);
});
