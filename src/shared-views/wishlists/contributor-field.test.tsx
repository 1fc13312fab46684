import { fireEvent, render, screen } from '@testing-library/react-native';

import { OverlayHost } from '@/ui/layers/overlay';

import { press, wait, WithQueries } from '../../../tests/screen';
import { playService, sealed } from '../../../tests/service';
import { ContributorField } from './contributor-field';
import { useContributors } from './items';

function Field() {
  const list = useContributors({ id: 7, area: { state: 'WEST BENGAL', district: 'NADIA' } });
  return (
    <>
      <ContributorField label="Added by" list={list} contributor={undefined} onChange={() => {}} />
      <OverlayHost />
    </>
  );
}

test('a new contributor to a wishlist can be chosen after half a minute', async () => {
  const colleagues = [{ userId: 1, name: 'Asha Roy' }];
  const requests = playService(() => sealed({ data: [...colleagues] }));
  render(<Field />, { wrapper: WithQueries });
  const open = async () => {
    fireEvent.press(screen.getByRole('button', { name: /^Added by/ }));
    await wait();
    await wait();
  };
  await open();
  screen.getByText('Asha Roy');
  press('Close');
  await wait();

  colleagues.push({ userId: 2, name: 'Bimal Sen' });
  await open();
  expect(requests).toHaveLength(1);
  press('Close');
  await wait(30_000);
  await open();
  screen.getByText('Bimal Sen');
});
