import { chromium, type Browser, type Page, type Request } from '@playwright/test';
import path from 'node:path';

import { openFromMenu, signIn } from '../e2e/kx';
import { seal } from '../local-service/protocol';
import { samples } from '../local-service/registry';
import { createService } from '../local-service/service';

/** How many times the processor is slowed down, to be about as fast as a cheap phone's. */
const SLOWER = 4;

async function openPage(browser: Browser, baseURL: string, path = '/') {
  const context = await browser.newContext({
    baseURL,
    viewport: { width: 390, height: 844 },
    permissions: ['geolocation'],
    geolocation: { latitude: 22.57, longitude: 88.36 },
  });
  // The compiler of these scripts wraps named functions in a helper that the page lacks.
  await context.addInitScript('globalThis.__name = (named) => named');
  const page = await context.newPage();
  const devtools = await context.newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
  await page.goto(path);
  return { page, devtools };
}

/** Scrolls the list on screen about 60,000 points down, as a busy thumb does. */
async function scrollDown({ page, devtools }: Awaited<ReturnType<typeof openPage>>) {
  const frames = page.evaluate(
    (ms) =>
      new Promise<number[]>((resolve) => {
        const times: number[] = [];
        const end = performance.now() + ms;
        const frame = (now: number) => {
          times.push(now);
          if (now < end) requestAnimationFrame(frame);
          else resolve(times);
        };
        requestAnimationFrame(frame);
      }),
    7000,
  );
  await page.mouse.move(195, 500);
  for (let turn = 0; turn < 150; turn += 1) {
    await page.mouse.wheel(0, 400);
    await page.waitForTimeout(40);
  }
  const times = await frames;
  const lengths = times.slice(1).map((time, index) => time - times[index]);
  const { usedSize } = await devtools.send('Runtime.getHeapUsage');
  return {
    'frames a second': Math.round((lengths.length * 1000) / (times[times.length - 1] - times[0])),
    'longest frame, ms': Math.round(Math.max(...lengths)),
    'memory, MB': Math.round(usedSize / 1e6),
  };
}

/** A list of 5,000 members, ours or the platform's own. */
async function scrollMembers(browser: Browser, address: string, kind: 'ours' | 'platform') {
  const opened = await openPage(browser, address, `/#${kind}`);
  await opened.page.getByText('Member Number 0', { exact: true }).waitFor();
  await opened.page.waitForTimeout(2000);
  const result = await scrollDown(opened);
  await opened.page.context().close();
  return result;
}

/** The milliseconds from the first byte of script to the picture that shows the mark. */
async function startApp(browser: Browser, address: string) {
  const { page } = await openPage(browser, address, '/');
  await page.getByRole('img', { name: 'KX' }).waitFor();
  const ms = await page.evaluate(() => {
    const scripts = performance
      .getEntriesByType('resource')
      .filter(({ name }) => name.endsWith('.js')) as PerformanceResourceTiming[];
    const [picture] = performance.getEntriesByType('paint');
    return picture.startTime - Math.min(...scripts.map(({ responseStart }) => responseStart));
  });
  await page.context().close();
  return Math.round(ms);
}

const median = (values: number[]) =>
  Math.round([...values].sort((a, b) => a - b)[Math.floor(values.length / 2)]);

/** The time from each key press to the picture that shows it. */
async function typeInto(page: Page, name: string | RegExp, text: string) {
  const field = page.getByRole('textbox', { name }).last();
  await field.focus();
  await page.evaluate(() => {
    const times: number[] = [];
    Object.assign(window, { times });
    addEventListener(
      'keydown',
      () => {
        const pressed = performance.now();
        // The browser draws the frame after this callback, and the timer fires after that.
        requestAnimationFrame(() => setTimeout(() => times.push(performance.now() - pressed)));
      },
      true,
    );
  });
  await field.pressSequentially(text, { delay: 300 });
  await page.waitForTimeout(500);
  const times = await page.evaluate(() => (window as unknown as { times: number[] }).times);
  return { 'median, ms': median(times), 'longest, ms': Math.round(Math.max(...times)) };
}

/** Opens the address step, which has the most fields. */
async function openAddressStep(page: Page) {
  await signIn(page);
  await openFromMenu(page, 'Update');
  await page.getByPlaceholder('Enter serial number').fill(String(samples.updatable));
  await page.getByRole('button', { name: 'Search' }).click();
  await page.getByRole('button', { name: 'Update', exact: true }).click();
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('button', { name: 'Dikshyarthi Status' }).click();
  await page.getByRole('button', { name: 'Inactive' }).click();
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('heading', { name: 'Address Information' }).waitFor();
  await page.waitForTimeout(2000);
}

const thousandWorkers = Array.from({ length: 1000 }, (_, index) => ({
  fullName: `${['Santosh', 'Sanjay', 'Sandhya', 'Sanat'][index % 4]} Worker ${index}`,
  ritwikCode: `W${index}`,
  workerType: 'SPR',
  state: 'WEST BENGAL',
  district: 'NADIA',
}));

async function typeInForm(browser: Browser, address: string) {
  const { page } = await openPage(browser, address);
  await openAddressStep(page);
  const form = await typeInto(page, /Complete address/, 'NEAR THE STATION');

  await page.route('**/workers/*', (route) =>
    route.fulfill({ contentType: 'text/plain', body: seal({ data: thousandWorkers }) }),
  );
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByPlaceholder('Type any SPR/ADJ/JK name').fill('san');
  await page.getByPlaceholder('Search any worker name').waitFor();
  await page.waitForTimeout(2000);
  const picker = await typeInto(page, 'Search any worker name', 'tosh wor');
  await page.context().close();
  return { form, picker };
}

/** Types in the longest form of one page, with all its parts open. */
async function typeInEntry(browser: Browser, address: string) {
  const { page } = await openPage(browser, address);
  const press = (name: string) => page.getByRole('button', { name }).click();
  await signIn(page, 'worker');
  await openFromMenu(page, 'Oblate Register');
  await press('Add Oblate');
  await page.getByRole('radio', { name: 'New Diksha (Online)' }).click();
  await press('Proceed');
  await press('Govt. ID type');
  await press('aadhar');
  await page.waitForTimeout(2000);
  const typed = await typeInto(page, 'Place of initiation', 'NEAR THE STATION');
  await page.context().close();
  return typed;
}

const street = Array.from({ length: 5000 }, (_, index) => ({
  SL_NO: 100_000 + index,
  dikshyarthi_name: `Member Number ${index}`,
  guardian_name: 'Haripada Das',
  ritwiki_name: 'Dilip Chandra Bhattacharya',
  initiation_date: '1998-03-05',
  pin: '741101',
  permanent_address: `${index}, STATION ROAD, NEAR THE OLD POST OFFICE`,
  state_name: 'WEST BENGAL',
  district_name: 'NADIA',
  wishlistId: null,
}));

/** Opens another screen above the list, and comes back. */
async function coverList(page: Page) {
  let loaded = 0;
  const count = (request: Request) => {
    if (request.url().includes('pageLimit=5000')) loaded += 1;
  };
  page.on('request', count);
  const rows = page.getByText(/^Member Number/);
  await page.getByRole('button', { name: 'Wishlists' }).click();
  await page.getByRole('tab', { name: 'All' }).waitFor();
  await page.waitForTimeout(2000);
  const drawn = await rows.count();
  await page.getByRole('button', { name: 'Back' }).click();
  await rows.first().waitFor();
  await page.waitForTimeout(2000);
  page.off('request', count);
  return { 'rows drawn': Math.max(drawn, await rows.count()), requests: loaded };
}

/** The 5,000 stagnant members of a PIN code, which come in one answer. */
async function workThroughStreet(browser: Browser, address: string) {
  const opened = await openPage(browser, address);
  const { page } = opened;
  await page.route('**/fetchStagnantData?*', (route) => {
    const asked = new URL(route.request().url()).searchParams;
    const end = Number(asked.get('pageNo')) * Number(asked.get('pageLimit'));
    const data = street.slice(end - Number(asked.get('pageLimit')), end);
    return route.fulfill({ contentType: 'text/plain', body: seal({ data }) });
  });
  await signIn(page, 'worker');
  await openFromMenu(page, 'Print & Monitor', 'Datum');
  await page.getByRole('button', { name: 'NADIA' }).click();
  await page.getByRole('article').filter({ hasText: '741101' }).getByRole('button').click();
  await page.getByText('Member Number 0', { exact: true }).waitFor();
  await page.waitForTimeout(2000);
  const scrolled = await scrollDown(opened);
  const covered = await coverList(page);
  await page.getByRole('button', { name: 'Filter' }).click();
  await page.waitForTimeout(1000);
  const typed = await typeInto(page, 'Filter by address', 'station road');
  await page.context().close();
  return { scrolled, covered, typed };
}

/** The time from the last byte of 200 found members to the first picture of their cards. */
async function findMembers(browser: Browser, address: string) {
  const { page } = await openPage(browser, address);
  await signIn(page);
  await openFromMenu(page, 'Master Search');
  await page.getByRole('tab', { name: 'Keyword Search' }).click();
  await page.evaluate(() => {
    const shown = new MutationObserver(() => {
      if (!document.querySelector('[aria-label="More details"]')) return;
      shown.disconnect();
      requestAnimationFrame(() =>
        setTimeout(() => Object.assign(window, { shownAt: performance.now() })),
      );
    });
    shown.observe(document.body, { childList: true, subtree: true });
  });
  await page.getByRole('button', { name: 'Search', exact: true }).click();
  await page.waitForFunction(() => 'shownAt' in window);
  const ms = await page.evaluate(() => {
    const [answer] = performance
      .getEntriesByType('resource')
      .filter(({ name }) => name.endsWith('/withcriteria')) as PerformanceResourceTiming[];
    return (window as unknown as { shownAt: number }).shownAt - answer.responseEnd;
  });
  await page.context().close();
  return { ms: Math.round(ms) };
}

async function run() {
  const [appFolder, listFolder] = process.argv.slice(2).map((folder) => path.resolve(folder));
  const app = await createService({ port: 0, webFolder: appFolder, members: 5000 });
  const lists = await createService({ port: 0, webFolder: listFolder });
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM || undefined });

  console.log(`\nIn Chromium ${browser.version()}, with the processor slowed ${SLOWER} times`);
  const starts = [];
  for (let start = 0; start < 5; start += 1) starts.push(await startApp(browser, app.address));
  console.log(`\nFrom the first byte of script to the first picture: ${median(starts)} ms`);

  const streetList = await workThroughStreet(browser, app.address);
  console.log('\n5,000 member cards scrolled');
  console.table({
    'stagnant members': streetList.scrolled,
    'our list': await scrollMembers(browser, lists.address, 'ours'),
    "the platform's own": await scrollMembers(browser, lists.address, 'platform'),
  });
  console.log('\n5,000 member cards below another screen, and back');
  console.table({ 'stagnant members': streetList.covered });
  const { form, picker } = await typeInForm(browser, app.address);
  console.log('\nFrom a key press to the picture');
  console.table({
    'longest form step': form,
    'longest form of one page': await typeInEntry(browser, app.address),
    'picker of 1,000 rows': picker,
    'filter over 5,000 members': streetList.typed,
  });
  const { ms } = await findMembers(browser, app.address);
  console.log(`\n200 found members, from the last byte to the picture: ${ms} ms`);

  await browser.close();
  await Promise.all([app.close(), lists.close()]);
}

run().catch((error) => {
  console.error(error);
  process.exit(1);
});
