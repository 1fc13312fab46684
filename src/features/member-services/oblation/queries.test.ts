import { playService, sealed } from '../../../../tests/service';
import { filePapers } from './queries';
import type { TaxPapers } from './records';

jest.mock('@/platform/file-part', () => ({
  appendFile: (form: FormData, field: string) => form.append(field, 'a picture'),
}));

const file = (name: string) => ({ uri: `file://${name}.jpg`, name, type: 'image/jpeg' });
const first = { panNo: 'ABCPD1234K', itrGiven: file('itr') };

test.each<[string, { colleague?: boolean; lost?: boolean }, TaxPapers[], string[][], string[]]>([
  [
    'a colleague’s PAN stays, and the worker learns of it',
    { colleague: true },
    [first],
    [['itrGiven']],
    ['PAN'],
  ],
  [
    'after a lost answer only what was added since goes out',
    { lost: true },
    [first, { ...first, declarationGiven: file('declaration') }],
    [['panNo', 'itrGiven'], ['declarationGiven']],
    [],
  ],
  [
    'a PAN that was edited after a lost answer replaces nothing, and the worker learns of it',
    { lost: true },
    [first, { ...first, panNo: 'ABCPD9999K' }],
    [['panNo', 'itrGiven']],
    ['PAN'],
  ],
])('tax papers: %s', async (_, { colleague, lost }, presses, sent, notSent) => {
  const member = { memberCode: '7', panReq: true, reqSoi: true, declrnReq: true };
  const now = { ...member, panReq: !colleague };
  const bodies: string[][] = [];
  let isDead = false;
  playService(({ method, body }) => {
    if (method === 'GET') return isDead ? 'no connection' : sealed({ data: [now] });
    const fields = [...(body as FormData).keys()];
    bodies.push(fields.filter((field) => !['memberCode', 'requires80G'].includes(field)));
    if (fields.includes('panNo')) now.panReq = false;
    if (fields.includes('itrGiven')) now.reqSoi = false;
    isDead = Boolean(lost) && bodies.length === 1;
    return isDead ? 'no connection' : sealed({ message: 'Submitted' });
  });
  const filings = [];
  for (const papers of presses) {
    filings.push(filePapers({ familyCode: '1', member, papers }).catch(() => null));
    await jest.advanceTimersByTimeAsync(60_000);
    isDead = false;
  }
  expect((await filings.at(-1))?.notSent).toEqual(notSent);
  expect(bodies).toEqual(sent);
});
