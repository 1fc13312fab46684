import { playService, sealed } from '../../../../tests/service';
import { saveInformation } from './queries';
import { infoIn, nothingYet, type DefaulterInfoVersion } from './records';

const versions: DefaulterInfoVersion[] = [
  { id: 1, createdBy: 5, address: '1, OLD ROAD', pincode: '741101', landmark: null },
  { id: 2, createdBy: 5, address: '2, NEW ROAD', landmark: 'TEMPLE' },
  { id: 3, createdBy: 6, address: '3, GHAT ROAD' },
];
const isMine = ({ createdBy }: DefaulterInfoVersion) => createdBy === 5;

test.each([
  ['an edit changes the version that was opened', versions[0], versions, 'PATCH', '/7/1', ''],
  ['a first version is added', undefined, versions.slice(2), 'POST', '/7', ''],
  [
    'a field left empty here keeps what another phone has stored',
    undefined,
    versions,
    'PATCH',
    '/7/2',
    'TEMPLE',
  ],
  [
    'a field stored from this phone can be emptied before its version is listed',
    undefined,
    versions,
    'PATCH',
    '/7/2',
    '',
    infoIn(versions[1]),
  ],
])('saved versions: %s', async (_, version, there, method, end, landmark, start = nothingYet) => {
  const requests = playService((asked) => sealed(asked.method === 'GET' ? { data: there } : {}));
  const info = { ...infoIn(version ?? { id: '' }), address: '4, STATION ROAD' };
  await saveInformation({ serial: 7, info, start, version, isMine });
  const { url, body, ...sent } = requests.at(-1)!;
  expect(sent.method).toBe(method);
  expect(url.endsWith(end)).toBe(true);
  expect(JSON.parse(String(body))).toMatchObject({
    address: '4, STATION ROAD',
    landmark,
    pincode: version ? '741101' : '',
  });
});
