import { render, screen } from '@testing-library/react-native';

import { useForm } from '@/common/form';
import { USER_SERVICE } from '@/session/context';

import { wait, WithQueries } from '../../../tests/screen';
import { playService, sealed } from '../../../tests/service';
import { AddressPair } from './address-pair';

const fieldsOf = (kind: 'home' | 'now') => ({
  line: `${kind}Line`,
  pin: `${kind}Pin`,
  state: `${kind}State`,
  district: `${kind}District`,
});

const home = { homeLine: '1, OLD ROAD', homePin: '', homeState: 'ASSAM', homeDistrict: 'JORHAT' };
const same = { nowLine: '1, OLD ROAD', nowPin: '', nowState: 'ASSAM', nowDistrict: 'JORHAT' };

test.each([
  ['equal in all parts', same, true],
  ['equal in their lines alone', { ...same, nowState: '', nowDistrict: '' }, false],
  ['in two districts', { ...same, nowDistrict: 'CACHAR' }, false],
])('only equal addresses open with "same address" ticked: two %s (%#)', async (_, now, isSame) => {
  playService(() => sealed({ data: [] }));
  function Form() {
    const form = useForm<Record<string, string | null>>({ ...home, ...now });
    return <AddressPair form={form} permanent={fieldsOf('home')} present={fieldsOf('now')} />;
  }
  render(
    <USER_SERVICE value={{ refreshDate: [] } as never}>
      <Form />
    </USER_SERVICE>,
    { wrapper: WithQueries },
  );
  await wait();
  expect(screen.queryByRole('checkbox', { checked: true }) !== null).toBe(isSame);
});
