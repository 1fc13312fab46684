import { renderHook } from '@testing-library/react-native';

import { wait, WithQueries } from '../../../tests/screen';
import { playService, sealed } from '../../../tests/service';
import { useStates } from './places';
import { useStartArea } from './use-start-area';

const elsewhere = { state_name: 'BIHAR', district_name: 'PATNA' };

test('a user who may see a whole state, but lives elsewhere, starts in its first district', async () => {
  playService(() => sealed({ data: [{ district_name: 'CACHAR' }, { district_name: 'JORHAT' }] }));
  const grant = {
    states: ['ASSAM'],
    districts: [{ state: 'ASSAM', districts: [] }],
    hasAllStates: false,
    hasMultipleStates: false,
  };
  const { result } = renderHook(() => useStartArea(grant, elsewhere), { wrapper: WithQueries });
  expect(result.current).toBeUndefined();
  await wait();
  expect(result.current).toEqual({ state: 'ASSAM', district: 'CACHAR' });
});

test('a user without any granted area has no start area, even if another screen has loaded the states', async () => {
  playService(() => sealed({ data: [{ stateName: 'ASSAM' }] }));
  const grant = { states: [], districts: [], hasAllStates: false, hasMultipleStates: false };
  const { result } = renderHook(() => [useStartArea(grant, elsewhere), useStates().data], {
    wrapper: WithQueries,
  });
  await wait();
  expect(result.current).toEqual([{}, ['ASSAM']]);
});

test('a start area that is already known stays while another screen loads the states', async () => {
  playService(() => 'no answer');
  const grant = { states: [], districts: [], hasAllStates: true, hasMultipleStates: false };
  const { result } = renderHook(() => [useStartArea(grant, elsewhere), useStates()], {
    wrapper: WithQueries,
  });
  await wait();
  expect(result.current[0]).toEqual({ state: 'BIHAR', district: 'PATNA' });
});
