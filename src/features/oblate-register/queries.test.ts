import { playService, sealed } from '../../../tests/service';
import { filedPapers } from './queries';

test('a foreign phone number in a draft starts with a + and its country code', async () => {
  playService(() => sealed({ data: [{ memKey: 7, contactNo: 9779851012345 }] }));
  const [draft] = await filedPapers.list(new AbortController().signal);
  expect(draft).toMatchObject({ SLNo: '7', mobile: '+9779851012345' });
});
