import { playService, sealed } from '../../../tests/service';
import { sendFiling } from './queries';
import type { KXNFForm, KXNFRecord } from './records';

const phanindra: KXNFForm = {
  familyCode: '5',
  phlMemCode: '51',
  dikshyarthiFName: 'Phanindra',
  gender: 'M',
  dob: '1960-05-04',
  contactNumber: '5512345678',
};
const gita = { ...phanindra, dikshyarthiFName: 'Gita', gender: 'F', dob: '1966-05-04' };

/** Stores what is sent. `lose` sends a form, gets no response, and can't look it up either. */
function play() {
  const stored: KXNFRecord[] = [];
  let isLosing = false;
  let isDown = false;
  playService(({ method, url, body }) => {
    if (method === 'GET') {
      const familyCode = new URL(url).searchParams.get('familyCode');
      const rows = stored.filter((filing) => filing.familyCode === familyCode);
      return isDown ? sealed({}, 500) : sealed({ data: rows });
    }
    const form = JSON.parse(String(body));
    const id = form.id ?? stored.length + 1;
    stored[id - 1] = { ...form, id, status: 1 };
    isDown = isLosing;
    return isDown ? 'no connection' : sealed({ message: 'Saved' });
  });
  async function lose(form: KXNFForm, first: KXNFForm) {
    isLosing = true;
    await expect(sendFiling({ form, first })).rejects.toBeTruthy();
    isLosing = isDown = false;
  }
  return { stored, lose };
}

test('a filing that is corrected again and again on a bad line is stored once', async () => {
  const { stored, lose } = play();
  const first = { ...phanindra, dikshyarthiFName: 'Fanindra', familyCode: '6' };
  await lose(first, first);
  await lose({ ...phanindra, dikshyarthiFName: 'Phanindrra', contactNumber: '5500000000' }, first);
  await sendFiling({ form: phanindra, first });
  expect(stored).toEqual([{ ...phanindra, id: 1, status: 1 }]);
});

test('a relative filed in between neither settles nor overwrites a filing in doubt', async () => {
  const { stored, lose } = play();
  await lose(phanindra, phanindra);
  await sendFiling({ form: gita, first: gita });
  const anew = { ...phanindra, contactNumber: '5500000000' };
  await sendFiling({ form: anew, first: anew });
  expect(stored).toMatchObject([anew, gita]);
});

test('a member who has turned up in KX since he was picked is not filed', async () => {
  const message = 'This member is in KX already, as serial number 100000';
  let answer = sealed({ data: { isAllowed: false, message } });
  const requests = playService(({ method }) =>
    method === 'GET' ? answer : sealed({ message: 'Saved' }),
  );
  const file = () => sendFiling({ form: phanindra, first: phanindra });
  await expect(file()).rejects.toMatchObject({ message });
  expect(requests.map(({ url }) => url.split('/').at(-1))).toEqual(['51']);
  answer = sealed({ message: 'Not for you' }, 403);
  expect(await file()).toBe('Saved');
});
