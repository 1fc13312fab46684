import { fireEvent, render, screen } from '@testing-library/react-native';
import { create } from 'zustand';

import { USER_SERVICE } from '@/session/context';
import { OverlayHost } from '@/ui/layers/overlay';

import { press, wait, WithQueries } from '../../../../tests/screen';
import { playService, sealed } from '../../../../tests/service';
import { FilterFields } from './filter-fields';
import { queryOf, type OblateFilter } from './records';

const useChosen = create(() => ({}) as OblateFilter);

const Fields = () => (
  <FilterFields
    filter={useChosen()}
    onChange={(changes) => useChosen.setState(changes)}
    onSearch={() => {}}
  />
);

test('a search by PIN code sends state and district only once a state was chosen', async () => {
  playService(() => sealed({ data: ['ASSAM'] }));
  render(
    <USER_SERVICE value={{ userInfo: null } as never}>
      <Fields />
      <OverlayHost />
    </USER_SERVICE>,
    { wrapper: WithQueries },
  );
  await wait();
  const type = (pin: string) => fireEvent.changeText(screen.getByLabelText('PIN code*'), pin);
  const query = () => queryOf(useChosen.getState());
  type('74110');
  expect(query()).toEqual({ pinCode: '74110' });
  type('');
  expect(query()).toEqual({ pinCode: '' });

  press('Select state Select');
  await wait();
  press('ASSAM');
  await wait();
  expect(query()).toEqual({ stateName: 'ASSAM', districtName: '', pinCode: '' });
  type('7');
  expect(query()).toEqual({ stateName: 'ASSAM', districtName: '', pinCode: '7' });
});
