import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';

import { AuthProvider } from '@/session/context';
import { DA_REJECTED } from '@/shared-views/members/record-status';

import { wait, WithQueries } from '../../../tests/screen';
import { playService, sealed } from '../../../tests/service';
import { useCorrection } from './queries';
import { formOf, linkFields, type UpdateForm } from './records';

const kamala = { memberFamilyCode: '5', memCode: '52', encryptedMemCode: 'kamala\n' };
const asha = { memberFamilyCode: '6', memCode: '61', encryptedMemCode: 'asha\n' };
const nobody = { memberFamilyCode: '', memCode: '', encryptedMemCode: '' };
const picked = linkFields({
  mem_key: '52',
  mem_name: '',
  mem_surname: '',
  enc_mem_key: 'kamala\n',
});

const [ACTIVE, INACTIVE] = [2, 3];

type Opened = { form?: Partial<UpdateForm>; isPicked?: boolean; recordStatus?: number };

test.each<[string, number, Opened, object | undefined, object | undefined]>([
  ['keeps the match that a colleague has made since', INACTIVE, {}, asha, asha],
  ['of an active member keeps such a match, too', ACTIVE, {}, asha, asha],
  ['links the person picked in its form', INACTIVE, { form: picked }, asha, kamala],
  ['links the person picked at a visit', INACTIVE, { isPicked: true }, asha, kamala],
  ['doesn’t bring back a match that a colleague has removed', INACTIVE, {}, nobody, nobody],
  ['of an active member isn’t sent if its match was removed', ACTIVE, {}, nobody, undefined],
  ['that was rejected keeps its own match', ACTIVE, { recordStatus: DA_REJECTED }, nobody, kamala],
  ['goes out as it is where the record can’t be read', ACTIVE, {}, undefined, kamala],
])('a correction %s', async (_, memStatus, { form, isPicked, recordStatus }, link, end) => {
  const requests = playService(({ url }) => {
    if (url.endsWith('/membersSearch')) return sealed({ data: [{ memberKey: 1 }] });
    if (!url.includes('/specificMember/')) return sealed({ message: 'Filed' });
    return link ? sealed({ data: { memberKey: '1', ...link } }) : sealed({ message: 'No' }, 403);
  });
  const record = { memberKey: 1, memStatus, recordStatus, ...kamala };
  const SignedIn = ({ children }: PropsWithChildren) => (
    <WithQueries>
      <AuthProvider>{children}</AuthProvider>
    </WithQueries>
  );
  const { result } = renderHook(() => useCorrection(() => {}), { wrapper: SignedIn });
  act(() => void result.current.run({ record, form: { ...formOf(record), ...form }, isPicked }));
  await wait(5000);
  const filed = requests.filter(({ method }) => method === 'PATCH');
  expect(filed.map(({ body }) => JSON.parse(String(body)))).toMatchObject(end ? [end] : []);
});
