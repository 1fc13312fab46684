import { playService, sealed } from '../../../tests/service';
import { filedPapers } from './queries';

test('a draft has its phone number as it is dialled, so that no key takes a digit', async () => {
  playService(() => sealed({ data: [{ memKey: 7, contactNo: 9779851012345 }] }));
  const [draft] = await filedPapers.list(new AbortController().signal);
  expect(draft).toMatchObject({ SLNo: '7', mobile: '+9779851012345' });
});
