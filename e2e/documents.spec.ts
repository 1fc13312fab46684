import { createToken } from '../local-service/protocol';
import { samples } from '../local-service/registry';
import { bundle } from './bundle';
import { expect, test } from './kx';

declare const proofs: typeof import('../src/shared-views/documents/identity') &
  typeof import('../src/shared-views/documents/file-names') &
  typeof import('../src/platform/scanner') &
  typeof import('../src/api/token');

// No page opens the form for proofs of identity yet, so the test calls the form's functions itself.
let proofsBuild = '';
test.beforeAll(async () => {
  proofsBuild = await bundle('proofs', [
    '@/shared-views/documents/identity',
    '@/shared-views/documents/file-names',
    '@/platform/scanner',
    '@/api/token',
  ]);
});

test('a photo of an identity card reaches the service with a file name and its type', async ({
  page,
  service,
}) => {
  const person = service.store.philPersons.find(({ familyCode }) => familyCode === samples.family)!;
  await page.goto('/');
  await page.addScriptTag({ content: proofsBuild });

  async function send(picture: string, onFile: boolean) {
    const chooser = page.waitForEvent('filechooser');
    const sent = page.evaluate(
      async ({ token, member, corrects }) => {
        await proofs.storeTokens(token);
        const memPanImage = proofs.documentFile((await proofs.scanPage())!, 'Govt. Id Front Page');
        const record = { ...proofs.identityRecordOf(member), memPanNo: 'ABCPD1234K', memPanImage };
        await proofs.saveIdentity(record, corrects);
      },
      { token: createToken(1), member: { mc: person.code }, corrects: onFile },
    );
    const file = { name: picture, mimeType: 'image/*', buffer: Buffer.from(picture) };
    await (await chooser).setFiles(file);
    await sent;
  }

  await send('IMG_1.JPG', false);
  expect(person).toMatchObject({
    panNo: 'ABCPD1234K',
    panPhoto: {
      name: expect.stringMatching(/^govt_id_front_page_\d+\.jpg$/),
      type: 'image/jpg',
      bytes: Buffer.from('IMG_1.JPG'),
    },
  });
  await send('scan.png', true);
  expect(person.panPhoto).toMatchObject({ type: 'image/png', bytes: Buffer.from('scan.png') });
});
