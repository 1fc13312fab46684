import { request } from 'node:http';

import { createToken } from '../protocol';
import { samples } from '../registry';
import { createService } from '../service';

beforeEach(() => void jest.useRealTimers());

const form = (parts: [header: string, content: string][]) =>
  parts
    .map(
      ([header, content]) => `--x\r\nContent-Disposition: form-data; ${header}\r\n\r\n${content}`,
    )
    .join('\r\n') + '\r\n--x--\r\n';

test('a proof of identity is kept with its photo', async () => {
  const service = await createService({ port: 0, members: 0 });
  const person = service.store.philPersons.find((one) => one.familyCode === samples.family)!;
  const headers = {
    'x-access-token': createToken(1),
    'content-type': 'multipart/form-data; boundary=x',
  };
  const status = await new Promise((resolve) =>
    request(`${service.address}/api/v1/upload/member/doc`, { method: 'POST', headers }, (answer) =>
      resolve(answer.resume().statusCode),
    ).end(
      form([
        ['name="philMemCode"', person.code],
        ['name="memPanNo"', 'ABCPD1234K'],
        ['name="memPanImage"; filename="page_1.jpg"\r\nContent-Type: image/jpg', 'page'],
      ]),
    ),
  );
  await service.close();

  expect(status).toBe(200);
  expect(person).toMatchObject({
    panNo: 'ABCPD1234K',
    panPhoto: { name: 'page_1.jpg', type: 'image/jpg', bytes: Buffer.from('page') },
    hasDocumentImage: true,
  });
});
