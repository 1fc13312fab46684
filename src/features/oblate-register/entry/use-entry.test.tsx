import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { USER_SERVICE } from '@/session/context';

import { addressRules } from '../../../../local-service/places';
import { wait, WithQueries } from '../../../../tests/screen';
import { makeInitialFormData } from '../kx-entry/records';
import { useEntry } from './use-entry';

const session = { attributesDetails: addressRules } as never;

const Session = ({ children }: { children: ReactNode }) => (
  <WithQueries>
    <USER_SERVICE value={session}>{children}</USER_SERVICE>
  </WithQueries>
);

test.each([
  // As an Indian number, 9779851012345 is cut to its first ten digits.
  ['9779851012', 'NEPAL', ''],
  ['9830012345', 'NEPAL', '9830012345'],
  ['9779851012', 'UNITED ARAB EMIRATES', '9779851012'],
])('the number %s, typed before %s was chosen, becomes "%s"', async (mobile, country, kept) => {
  const fresh = () => makeInitialFormData('offline');
  const { result } = renderHook(() => useEntry({ fresh }), { wrapper: Session });
  await wait();
  const { form } = result.current;
  act(() => form.setField('mobile', mobile));
  act(() => form.setFields({ presCountry: country, presState: '' }));
  expect(result.current.form.state.data).toMatchObject({ mobile: kept, presCountry: country });

  // Typed after the country was chosen, the same digits stay.
  act(() => form.setField('mobile', mobile));
  act(() => form.setFields((data) => ({ permCountry: data.presCountry })));
  expect(result.current.form.state.data).toMatchObject({ mobile, permCountry: country });
});
