import { afterFiling, canSubmit, formOf, owesAnything, renewed, type TaxPapers } from './records';

const file = { uri: 'file://itr.jpg', name: 'itr.jpg', type: 'image/jpeg' };
const owesAll = {
  memberCode: '7',
  want80g: true,
  panReq: true,
  reqSoi: true,
  declrnReq: true,
};
const owesPapers = { ...owesAll, want80g: false };

test.each<[string, typeof owesAll, TaxPapers, boolean, boolean | undefined]>([
  [
    'an open question is not answered by papers',
    owesAll,
    { panNo: 'ABCPD1234K' },
    false,
    undefined,
  ],
  ['"Required" is an answer', owesAll, { answer80G: 'Required' }, true, true],
  [
    '"Not Required" is an answer, too, but isn’t sent',
    owesAll,
    { answer80G: 'Not Required' },
    true,
    undefined,
  ],
  ['an empty form can’t be submitted', owesPapers, { panNo: '', itrGiven: null }, false, false],
  ['one paper is enough', owesPapers, { itrGiven: file }, true, false],
])('in the form for tax papers and 80G, %s', (_, member, papers, submits, requires80G) => {
  expect(canSubmit(member, papers)).toBe(submits);
  expect(formOf(member, papers).requires80G).toBe(requires80G);
});

test('filed tax papers are no longer owed, and "Not Required" leaves the 80G question open', () => {
  const papers = { answer80G: 'Not Required', panNo: 'ABCPD1234K', declarationGiven: file };
  const rest = afterFiling(owesAll, papers);
  expect(rest).toEqual({ ...owesAll, panReq: false, declrnReq: false });
  const settled = afterFiling(rest, { answer80G: 'Required', itrGiven: file });
  expect(owesAnything(settled)).toBe(false);
});

test('a family that is read again shows what was filed elsewhere, and takes back nothing filed here', () => {
  const other = { ...owesAll, memberCode: '8' };
  const here = afterFiling(owesAll, { panNo: 'ABCPD1234K' });
  const read = [{ ...owesAll, reqSoi: false }];
  expect(renewed([here, other], read)).toEqual([{ ...here, reqSoi: false }, other]);
});
