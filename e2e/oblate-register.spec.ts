import type { Page } from '@playwright/test';

import { daysAgo } from '../local-service/days';
import { statusCode } from '../local-service/records';
import { samples } from '../local-service/registry';
import { entries, fileEntry } from '../local-service/shared/entries';
import { addressOf, initiatedBy } from '../local-service/shared/members';
import type { Service } from '../local-service/service';
import {
  cardOf,
  closeFilter,
  expect,
  expectAccessible,
  field,
  hold,
  loseAnswer,
  openFilter,
  openFromMenu,
  press,
  routeNext,
  signIn,
  tapTwice,
  test,
  toast,
  userOf,
} from './kx';
import { pdfPages } from './pdf-text';

const photo = { name: 'page.jpg', mimeType: 'image/jpeg', buffer: Buffer.from('a page') };

async function openRegister(page: Page, user = 'ritwik') {
  await signIn(page, user);
  await openFromMenu(page, 'Oblate Register');
}

async function begin(page: Page, way: string) {
  await press(page, 'Add Oblate');
  await page.getByRole('radio', { name: way }).click();
  await press(page, 'Proceed');
}

async function choose(page: Page, name: string, row: string) {
  await page.getByRole('button', { name }).click();
  await press(page, row);
}

async function fill(page: Page, texts: Record<string, string>) {
  for (const [name, text] of Object.entries(texts)) await field(page, name).fill(text);
}

async function upload(page: Page, title: string, source?: 'Gallery') {
  const chooser = page.waitForEvent('filechooser');
  await press(page, `Upload ${title}`);
  // The sheet for the previous page of the document may still be closing.
  const sheet = page.getByRole('dialog', { name: title });
  if (source) await sheet.getByRole('button', { name: source }).click();
  await (await chooser).setFiles(photo);
  await expect(page.getByRole('button', { name: `View ${title}` })).toBeVisible();
}

async function sign(page: Page, prompt: string) {
  await page.getByRole('button', { name: prompt }).first().click();
  const pad = page.getByRole('img', { name: 'Signature' });
  await pad.hover({ position: { x: 60, y: 200 } });
  await page.mouse.down();
  for (let step = 0; step < 20; step += 1) {
    await page.mouse.move(60 + step * 10, 300 + (step % 5) * 12);
  }
  await page.mouse.up();
  // The form returns after the first tap, with "Submit" in the same place.
  await tapTwice(page, page.getByRole('button', { name: 'Save' }));
  await expect(page.getByRole('heading', { name: 'Signature pad' })).toBeHidden();
}

async function acceptPledge(page: Page, title: string) {
  await press(page, title);
  const pledge = page.getByRole('dialog').filter({ hasText: 'I agree' });
  await pledge.getByRole('button', { name: 'Bengali' }).click();
  await press(page, 'English');
  await expect(pledge).toContainText('of my own free will');
  for (let part = 0; part < 2; part += 1) {
    await pledge.getByRole('button', { name: 'I agree', exact: true }).first().click();
  }
  await pledge.getByRole('button', { name: 'Submit' }).click();
}

async function fillParticulars(page: Page, firstName: string) {
  await fill(page, {
    "Devotee's First name*": firstName,
    "Devotee's Last name*": 'Haldar',
    "Guardian's First name*": 'Nimai',
    "Guardian's Last name*": 'Haldar',
  });
  await field(page, 'Complete Address*').first().fill('7, Station Road #2, Krishnagar');
  await field(page, 'PINCODE*').first().fill('741101');
  await page.getByRole('checkbox', { name: 'Same as permanent address' }).click();
  await fill(page, {
    'Contact number*': '9800 123 456',
    'Place of initiation*': 'Krishnagar Mandir',
    'Age* (min 12)': '34',
  });
  await choose(page, 'Race*', 'Bengali');
  await choose(page, 'Varna*', 'Vaishya');
  await choose(page, 'Qualification*', 'School');
  await choose(page, 'Occupation*', 'Farming');
}

const entriesNamed = ({ store }: Service, names: RegExp) =>
  entries(store).filter(({ form }) => names.test(String(form.devoteeFirstName)));

const lastEntry = ({ store }: Service) => entries(store).at(-1)!;

test('a ritwik narrows his register to a district and prints all of it', async ({
  page,
  service,
}) => {
  await openRegister(page);
  await expect(page.getByText('Total Dikshya')).toBeVisible();
  await openFilter(page);
  await expectAccessible(page);
  await choose(page, 'Select state', 'WEST BENGAL');
  await choose(page, 'District', 'NADIA');
  await choose(page, 'Filter By Record status', 'FW pending');
  await press(page, 'Search');
  const pending = service.store.members.filter(
    (member) =>
      member.ritwikCode === samples.ritwik &&
      member.recordStatus === statusCode('FW Pending') &&
      addressOf(member).district === 'NADIA',
  );
  await expect(page.getByRole('article').filter({ hasNotText: 'FW Pending' })).toHaveCount(0);

  await routeNext(page, '**/me/oblates', (route) => route.fulfill({ status: 500, json: {} }));
  await press(page, 'Export as PDF');
  await expect(page.getByText('Failed to download PDF: Request failed')).toBeVisible();
  await press(page, 'OK');

  await page.evaluate(() => {
    // A test can't look into the browser's own print page.
    HTMLIFrameElement.prototype.addEventListener = () => {};
  });
  await press(page, 'Export as PDF');
  await expect.poll(() => page.frames().length).toBe(2);
  const paper = await page.context().newPage();
  await paper.setContent(await page.frames()[1].content());
  const pages = pdfPages(await paper.pdf({ preferCSSPageSize: true }));
  for (const { memberKey } of pending) expect(pages.join('')).toContain(String(memberKey));
  expect(pages[0]).toContain(`Page1of${pages.length}`);
  await paper.close();

  await page.getByRole('button', { name: 'Update' }).first().click();
  await expect(page.getByRole('article')).toHaveCount(1);
  await press(page, 'Back');
  await expect(page.getByRole('article').filter({ hasNotText: 'FW Pending' })).toHaveCount(0);

  // The PDF uses the filter as it is set, applied or not, and the list follows.
  await openFilter(page);
  await choose(page, 'Filter By Record status FW pending', 'DA approved');
  await closeFilter(page);
  await press(page, 'Export as PDF');
  await expect(page.getByRole('article').filter({ hasText: 'DA Approved' }).first()).toBeVisible();
});

test('the register opens at its top again once its filter is cleared', async ({
  page,
  service,
}) => {
  const days = (day?: string | null) => day ?? '';
  const oblates = initiatedBy(service.store, samples.ritwik).sort((one, other) =>
    days(other.memberShipDate).localeCompare(days(one.memberShipDate)),
  );
  const further = oblates[9].fullName;
  await openRegister(page);
  await openFilter(page);
  await page.getByRole('textbox', { name: 'Search by oblate name' }).fill(further);
  await press(page, 'Search');
  await expect(page.getByRole('article')).toHaveCount(1);
  await openFilter(page);
  await press(page, 'Clear all');
  await press(page, 'Search');
  await expect(cardOf(page, oblates[0].fullName.toUpperCase())).toBeInViewport();
  // The top must still be in view once all rows have their layout.
  await page.waitForTimeout(1000);
  await expect(page.getByText('Total Dikshya')).toBeInViewport();

  const wayUp = page.getByRole('button', { name: 'Scroll to top' });
  const add = page.getByRole('button', { name: 'Add Oblate' });
  await page.mouse.move(200, 500);
  await page.mouse.wheel(0, 520);
  await expect(add).toBeHidden();
  await page.mouse.wheel(0, -10);
  await expect(wayUp).toBeVisible();
  await page.mouse.wheel(0, -20);
  await expect(wayUp).toBeHidden();
  await expect(add).toBeVisible();
});

test('a new initiate is registered on the spot, and stands in the register', async ({
  page,
  service,
}) => {
  // India's address rules are built in.
  await page.route('**/address/attribute', (route) => route.abort());
  await openRegister(page);
  await begin(page, 'New Diksha (Online)');
  await field(page, "Devotee's First name*").fill('Someone else');
  await press(page, 'Clear form');
  await press(page, 'Yes, clear');
  await fillParticulars(page, 'Subhadra');
  await field(page, "Devotee's Middle name").fill('Rani');
  await fill(page, { 'Diksha pranami*': '₹ 1,101', 'Acharya pranami*': '99.50' });
  await choose(page, 'Govt. ID type*', 'pan');
  await field(page, 'Govt. ID number*').fill('abcpd1234k');
  await upload(page, 'Govt. Id Front Page', 'Gallery');
  await sign(page, 'Tap to sign');
  await acceptPledge(page, 'Show diksha pledge');
  await sign(page, 'Tap to sign');
  await expectAccessible(page);
  expect(entriesNamed(service, /SUBHADRA/)).toHaveLength(0);
  await loseAnswer(page, '**/add/new/oblate/online');
  await page.getByRole('button', { name: 'Submit form' }).dblclick();
  await expect(page.getByRole('status')).toContainText('The entry has arrived');
  const { memberKey, form } = lastEntry(service);
  await expect(page.getByText(`Note the serial: ${memberKey}`)).toBeVisible();
  expect(entriesNamed(service, /SUBHADRA/)).toHaveLength(1);
  expect(form).toMatchObject({
    permAddrs: '7, STATION ROAD 2, KRISHNAGAR',
    permDistrict: 'NADIA',
    presDistrict: 'NADIA',
    mobile: '9800123456',
    dikshaPranami: '1101',
    acharyaPranami: '99.50',
    govIdNum: 'ABCPD1234K',
    govIdFrontPage: {
      name: expect.stringMatching(/^govt_id_front_page_\d{8}_\d{6}_\d{4}\.jpg$/),
      bytes: photo.buffer,
    },
    workerSign: { type: 'image/png' },
    isAgree: 'true',
    lat: '22.57',
  });
  expect(form).not.toHaveProperty('govIdBackPage');
  await press(page, 'Done');
  await expect(field(page, "Devotee's First name*")).toHaveValue('');

  // Other countries' rules aren't built in: without them an address there could lack its places.
  const country = page.getByRole('button', { name: 'Country* INDIA' }).first();
  await country.click();
  await expect(page.getByRole('button', { name: 'Try again' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'NEPAL' })).toBeHidden();
  await page.unroute('**/address/attribute');
  await press(page, 'Try again');
  await press(page, 'NEPAL');
  await expect(page.getByRole('button', { name: 'PROVINCE*' })).toBeVisible();

  await press(page, 'Back');
  await press(page, 'Yes, leave');
  await expect(cardOf(page, 'SUBHADRA RANI HALDAR')).toBeVisible();
});

test('a double tap that opens or closes the signature pad neither signs nor clears the form', async ({
  page,
}) => {
  await openRegister(page);
  await begin(page, 'New Diksha (Online)');
  await choose(page, 'Govt. ID type*', 'pan');
  await tapTwice(page, page.getByRole('button', { name: 'Tap to sign' }));
  await expect(page.getByText('Sign here')).toBeVisible();
  // "Close" lies where the form has "Clear".
  await tapTwice(page, page.getByRole('button', { name: 'Close' }));
  await expect(page.getByRole('heading', { name: 'Signature pad' })).toBeHidden();
  await expect(page.getByRole('dialog')).toBeHidden();
});

test('a paper form gets its serial number first, and its pages in another session', async ({
  page,
  service,
}) => {
  await openRegister(page, 'worker');
  await begin(page, 'Upload KX (Offline)');
  await press(page, '+ New entry');
  await press(page, 'Generate SL No.');
  await expect(page.getByText('Initiation date is required.')).toBeVisible();
  await fillParticulars(page, 'Gauri');
  await field(page, 'PINCODE*').first().fill('999999');
  await expect(page.getByText('No place has this PINCODE').first()).toBeVisible();
  await field(page, 'PINCODE*').first().fill('741101');
  await page.getByLabel('Date of initiation*').fill(new Date().toISOString().slice(0, 10));
  await loseAnswer(page, '**/add/new/oblate/offline');
  await page.route('**/draft/list', (route) => route.abort());
  await press(page, 'Generate SL No.');
  await expect(toast(page, 'Unable to reach the server')).toBeVisible();
  await page.unroute('**/draft/list');
  await field(page, "Devotee's First name*").fill('Gouri');
  await press(page, 'Generate SL No.');
  await expect(page.getByText('KX Serial No. :')).toBeVisible();
  expect(entriesNamed(service, /G[AO]URI/)).toHaveLength(1);
  const { memberKey } = lastEntry(service);

  await openRegister(page, 'worker');
  await begin(page, 'Upload KX (Offline)');
  const draft = page.getByRole('button', { name: 'Draft : GAURI' });
  await draft.waitFor();
  const isOpen = page.getByText('KX Serial No. :');
  await routeNext(page, '**/draft/list', async (route) => {
    await isOpen.waitFor();
    await route.continue();
  });
  // The answer to this press comes late, and must not open a new form over the draft.
  await press(page, '+ New entry');
  await draft.click();
  await isOpen.waitFor();
  await expect(field(page, 'PINCODE*').first()).toHaveValue('741101');
  await upload(page, 'KX Front Page', 'Gallery');
  await upload(page, 'KX Back Page', 'Gallery');
  await field(page, "Devotee's Middle name").fill('Rani');
  await press(page, 'Back');
  await press(page, 'No, cancel');

  await routeNext(page, '**/update/offline/data/**', (route) => route.abort());
  await press(page, 'Upload image');
  await expect(toast(page, 'Unable to reach the server')).toBeVisible();
  const question = page.getByRole('button', { name: 'Yes, leave' });
  await page.route('**/update/offline/data/**', async (route) => {
    await question.waitFor();
    // The answer is lost, and a second try would be refused: the draft is complete by now.
    await route.fetch();
    await route.abort();
  });
  await press(page, 'Upload image');
  await press(page, 'Back');
  await expect(page.getByText(`Note the serial: ${memberKey}`)).toBeVisible();
  // The pages have arrived meanwhile, so there is nothing left to lose.
  await expect(question).toBeHidden();
  expect(lastEntry(service)).toMatchObject({
    isPending: false,
    form: {
      kxFrontPage: { bytes: photo.buffer },
      devoteeMiddleName: 'RANI',
      permDistrict: 'NADIA',
    },
  });
  await press(page, 'Done');
  await press(page, 'Drafts');
  await expect(page.getByText('My drafts')).toBeVisible();
  await expect(page.getByText('Draft : GAURI')).toBeHidden();
});

test('a swastayani entry is filed for a member found by family code, with the worker’s position', async ({
  page,
  context,
  service,
}) => {
  // The phone finds no position.
  await context.setGeolocation(null);
  await openRegister(page);
  await begin(page, 'Upload SP (Offline)');
  await field(page, 'KX Serial Number').fill(String(samples.updatable));
  await press(page, 'Find by serial number');
  await expect(field(page, "Devotee's First name*")).toHaveValue('Fanindra');
  await field(page, 'KX Serial Number').fill('999');
  await expect(field(page, "Devotee's First name*")).toHaveValue('');
  await press(page, 'Find by serial number');
  await expect(toast(page, 'No member found')).toBeVisible();
  await expect(field(page, "Devotee's First name*")).not.toBeEditable();

  await field(page, 'Family Code*').fill(samples.family);
  await page.getByRole('button', { name: 'Kamala Das' }).click();
  await expect(field(page, 'KX Serial Number')).toHaveValue(String(samples.linked));
  await expect(page.getByRole('button', { name: 'DISTRICT* NADIA' })).toBeVisible();
  await fill(page, { 'Contact number*': '98001', 'Age*': '9' });
  await expect(page.getByText('Contact number must be 10 digits')).toBeVisible();
  await expect(page.getByText('Age must be at least 18')).toBeVisible();
  await upload(page, 'Swastayani Patra Front Page');
  const day = field(page, 'Date of swastayani*');
  await day.fill(daysAgo(9));
  // A slow phone is still shrinking a photo while the user chooses another member.
  await page.evaluate(() => {
    const read = createImageBitmap;
    window.createImageBitmap = async (file: ImageBitmapSource) => {
      await new Promise((resolve) => addEventListener('page read', resolve, { once: true }));
      window.createImageBitmap = read;
      return read(file);
    };
  });
  const chooser = page.waitForEvent('filechooser');
  await press(page, 'Retake');
  await (await chooser).setFiles(photo);
  for (const [name, serial] of [
    ['Gopal Das', samples.updatedByAnother],
    ['Kamala Das', samples.linked],
  ] as const) {
    await page.getByRole('button', { name: /^Family Code/ }).click();
    await page.getByRole('button', { name }).click();
    await expect(field(page, 'KX Serial Number')).toHaveValue(String(serial));
  }
  await page.evaluate(() => {
    dispatchEvent(new Event('page read'));
    return new Promise((resolve) => setTimeout(resolve, 500));
  });
  // The other member's number and photo must not stay, and the day must be chosen anew: today's
  // would pass for the one on the paper.
  await expect(page.getByRole('button', { name: 'View Swastayani Patra Front Page' })).toBeHidden();
  await expect(field(page, 'Contact number*')).toHaveValue('');
  await expect(day).toHaveValue('');
  await day.fill(daysAgo(5));
  await fill(page, { 'Contact number*': '9800123456', 'Age*': '40' });
  await upload(page, 'Swastayani Patra Front Page');
  await press(page, 'Submit');
  await expect(toast(page, 'Could not get location')).toBeVisible();
  await context.setGeolocation({ latitude: 23.4, longitude: 88.5 });
  await press(page, 'Submit');
  await expect(page.getByRole('status')).toHaveText('Swastayani entry added successfully');
  expect(lastEntry(service)).toMatchObject({
    kind: 'sp',
    memberKey: samples.linked,
    form: {
      familyCode: samples.family,
      dateOfSwast: daysAgo(5),
      mode: 'offline',
      lat: '23.4',
      spFrontPage: { name: expect.stringMatching(/jpg$/) },
    },
  });
  await press(page, 'Done');
  await press(page, 'Back');
  await expect(page.getByRole('heading', { name: 'Oblate Register' })).toBeVisible();
});

test('an entry that is saved while the user is on another page is reported there and on his return', async ({
  page,
}) => {
  // In a wide window the menu stands beside the form.
  await page.setViewportSize({ width: 1000, height: 844 });
  await signIn(page, 'ritwik');
  const open = (entry: string) => page.getByRole('link', { name: entry, exact: true }).click();
  await open('Oblate Register');
  await begin(page, 'Upload SP (Offline)');
  await field(page, 'Family Code*').fill(samples.family);
  await page.getByRole('button', { name: 'Kamala Das' }).click();
  await fill(page, { 'Contact number*': '9800123456', 'Age*': '40' });
  await upload(page, 'Swastayani Patra Front Page');
  const goOn = await hold(page, '**/add/new/sp/offline');
  await press(page, 'Submit');
  await open('Statistics');
  await page.getByRole('heading', { name: 'Statistics' }).waitFor();
  goOn();
  const words = 'Swastayani entry added successfully';
  await expect(toast(page, words)).toBeVisible();
  await open('Oblate Register');
  await expect(page.getByRole('status')).toHaveText(words);
  await press(page, 'Done');
  await expect(field(page, 'Family Code*')).toHaveValue('');
});

test('a serial number issued while the worker is on another page shows on its form when he returns', async ({
  page,
  service,
}) => {
  await page.setViewportSize({ width: 1000, height: 1400 });
  await signIn(page, 'worker');
  const open = (entry: string) => page.getByRole('link', { name: entry, exact: true }).click();
  await open('Oblate Register');
  await begin(page, 'Upload KX (Offline)');
  await press(page, '+ New entry');
  await fillParticulars(page, 'Gauri');
  await page.getByLabel('Date of initiation*').fill(new Date().toISOString().slice(0, 10));
  const goOn = await hold(page, '**/add/new/oblate/offline');
  await press(page, 'Generate SL No.');
  await open('KXNF');
  await page.getByRole('heading', { name: 'KXNF' }).waitFor();
  goOn();
  await expect(toast(page, 'GAURI HALDAR has serial number')).toBeVisible();
  await open('Oblate Register');
  const serial = String(lastEntry(service).memberKey);
  await expect(page.getByText(serial, { exact: true })).toBeVisible();
});

test('a member’s earlier swastayani entry isn’t mistaken for a new one that never arrived', async ({
  page,
  service,
}) => {
  const filed = {
    devoteeFirstName: 'KAMALA',
    devoteeLastName: 'DAS',
    guardianFirstName: 'HARIPADA',
    guardianLastName: 'DAS',
    memKey: String(samples.linked),
    mobile: '9800123456',
  };
  fileEntry(service.store, userOf(service.store, 'ritwik'), {
    kind: 'sp',
    mode: 'offline',
    form: filed,
  });
  const last = lastEntry(service);
  await openRegister(page);
  await begin(page, 'Upload SP (Offline)');
  await field(page, 'KX Serial Number').fill(filed.memKey);
  await press(page, 'Find by serial number');
  await expect(field(page, "Devotee's First name*")).toHaveValue('Kamala');
  await fill(page, { 'Contact number*': filed.mobile, 'Age*': '40' });
  await routeNext(page, '**/add/new/sp/offline', (route) => route.abort());
  await press(page, 'Submit');
  await expect(toast(page, 'Unable to reach the server')).toBeVisible();
  await expect(field(page, 'Contact number*')).toHaveValue(filed.mobile);
  expect(lastEntry(service)).toBe(last);
  await press(page, 'Submit');
  await expect(page.getByRole('status')).toHaveText('Swastayani entry added successfully');
  expect(lastEntry(service).id).toBe(last.id + 1);
});
