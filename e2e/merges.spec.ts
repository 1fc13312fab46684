import type { Page } from '@playwright/test';

import { statusCode } from '../local-service/records';
import { samples } from '../local-service/registry';
import type { Service } from '../local-service/service';
import { findPerson } from '../local-service/shared/members';
import {
  familyMerges,
  mergeStatus,
  requestFamilyMerges,
  reviewMerges,
  serialMerges,
} from '../local-service/shared/merges';
import {
  cardOf,
  delay,
  expect,
  expectAccessible,
  openFromMenu,
  press,
  signIn,
  tapTwice,
  test,
  toast,
  userOf,
} from './kx';

/** An approved member with a family, for whom nobody has ever requested a merge. */
function freshMember({ store }: Service) {
  const taken = new Set([
    ...familyMerges(store).map(({ into }) => into),
    ...serialMerges(store).flatMap(({ into, memberKey }) => [into, memberKey]),
  ]);
  return store.members.find(
    ({ recordStatus, memCode, memberKey }) =>
      recordStatus === statusCode('SU Approved') && memCode && !taken.has(memberKey),
  )!;
}

const search = async (page: Page, prompt: string, text: string | number) => {
  await page.getByPlaceholder(prompt).fill(String(text));
  await page.getByPlaceholder(prompt).press('Enter');
};

const pick = (page: Page, name: string) => page.getByRole('radio', { name }).first().click();

/** Collects the merge requests that the app sends from now on. */
function requests(page: Page) {
  const sent: unknown[] = [];
  page.on('request', (request) => {
    if (request.method() === 'POST' && /merge(-family-code|\/request)/.test(request.url())) {
      sent.push(request.postDataJSON());
    }
  });
  return sent;
}

const step = (page: Page, title: string) => page.getByRole('heading', { name: title });

test('family codes are gathered for one member, and are still there when sending them fails', async ({
  page,
}) => {
  await signIn(page, 'worker');
  await openFromMenu(page, 'Merge FC');
  await expect(page.getByRole('dialog', { name: 'Merge history' })).toBeVisible();
  await page.keyboard.press('Escape');

  const startFor = async (serial: number) => {
    await search(page, 'Enter serial number', serial);
    await expect(page.getByRole('article')).toContainText(String(serial));
    await press(page, 'Start Merging');
  };
  const panel = page.getByRole('dialog', { name: 'Merger FCs' });
  const addKamala = async () => {
    await press(page, 'Add another FC');
    await search(page, 'Enter family code', samples.family);
    await pick(page, 'Kamala Das');
    await press(page, 'Continue');
  };
  await startFor(samples.updatedByAnother);
  await addKamala();
  await expect(panel).toContainText('Kamala Das');
  await expectAccessible(page);
  await page.keyboard.press('Escape');
  await press(page, 'Start Merging');
  await expect(panel).toContainText('Kamala Das');

  // What was picked for this member must not be offered for another one.
  await page.keyboard.press('Escape');
  await startFor(samples.primary);
  await expect(panel).toContainText('Jogesh Chandra Das');
  await expect(panel).not.toContainText('Kamala Das');
  await page.keyboard.press('Escape');
  await startFor(samples.updatedByAnother);
  await expect(panel).not.toContainText('Kamala Das');
  await addKamala();

  const sending = `**/members/merge-family-code/${samples.updatedByAnother}`;
  await page.route(sending, (route) => route.abort());
  await press(page, 'Merge codes');
  await press(page, 'Yes, merge');
  await expect(page.getByText('Unable to reach the server')).toBeVisible();
  await page.unroute(sending);
  const sent = requests(page);
  await press(page, 'Merge codes');
  await page.getByRole('button', { name: 'Yes, merge' }).dblclick();
  await expect(page.getByRole('status')).toHaveText('Merged successfully!');
  expect(sent).toMatchObject([{ fcData: [{ fc: samples.family, memName: 'Kamala' }] }]);

  await press(page, 'Great');
  await press(page, 'Start Merging');
  await expect(panel).toContainText('Pending');
  await addKamala();
  await expect(page.getByText('Member Already in Merge List')).toBeVisible();

  await signIn(page, 'district');
  await openFromMenu(page, 'Review Data');
  await page.getByRole('tab', { name: 'FC Merge data' }).click();
  await cardOf(page, 'NADIA').getByRole('button').click();
  await cardOf(page, samples.updatedByAnother).getByRole('button', { name: 'Manage' }).click();
  await expect(page.getByRole('dialog', { name: 'Review Merge FC' })).toContainText('Kamala Das');
});

test('a late answer doesn’t replace the member on screen, and no merge is requested twice', async ({
  page,
}) => {
  await signIn(page, 'worker');
  await openFromMenu(page, 'Merge FC');
  await page.keyboard.press('Escape');
  const card = page.getByRole('article');
  const addKamala = async () => {
    await press(page, 'Start Merging');
    await press(page, 'Add another FC');
    await search(page, 'Enter family code', samples.family);
    await pick(page, 'Kamala Das');
    await press(page, 'Continue');
  };
  await search(page, 'Enter serial number', samples.updatedByAnother);
  await addKamala();

  // The worker leaves the panel while the request is on its way, and looks up the next member.
  await delay(page, `**/members/merge-family-code/${samples.updatedByAnother}`, 1000);
  await delay(page, `**/members/merge-family-code/${samples.primary}`, 3000);
  await press(page, 'Merge codes');
  await press(page, 'Yes, merge');
  await page.keyboard.press('Escape');
  await search(page, 'Enter serial number', samples.primary);
  // While the next member is loading, no merge can be started for the former one.
  await press(page, 'Start Merging');
  await expect(
    page.getByRole('button', { name: 'Start Merging', disabled: false }),
  ).toHaveAttribute('aria-busy', 'true');
  await expect(toast(page, 'Merge requested successfully')).toBeVisible();
  await expect(card).toContainText(String(samples.primary));

  // After the next request, his requests can't be loaded, but the app knows what it has sent.
  await page.unrouteAll();
  await addKamala();
  let isSent = false;
  await page.route('**/members/merge-family-code/*', (route) => {
    isSent ||= route.request().method() === 'POST';
    return isSent && route.request().method() === 'GET' ? route.abort() : route.continue();
  });
  await press(page, 'Merge codes');
  await press(page, 'Yes, merge');
  await press(page, 'Great');
  await addKamala();
  await expect(page.getByText('Member Already in Merge List')).toBeVisible();
});

test('a merge that a colleague has requested meanwhile is not requested twice', async ({
  page,
  service: { store },
}) => {
  await signIn(page, 'worker');
  await openFromMenu(page, 'Merge FC');
  await page.keyboard.press('Escape');
  await search(page, 'Enter serial number', samples.updatedByAnother);
  await press(page, 'Start Merging');
  const add = async (name: string) => {
    await press(page, 'Add another FC');
    await search(page, 'Enter family code', samples.family);
    await pick(page, name);
    await press(page, 'Continue');
  };
  await add('Kamala Das');
  await add('Phanindra Das');
  const into = samples.updatedByAnother;
  const memberCode = store.philPersons.find(({ name }) => name === 'Kamala')!.code;
  requestFamilyMerges(store, userOf(store, 'ritwik'), [{ into, memberCode, comments: '' }]);
  await press(page, 'Merge codes');
  await press(page, 'Yes, merge');
  await expect(page.getByRole('status')).toHaveText('Merged successfully!');
  const asked = familyMerges(store).filter((one) => one.into === into);
  expect(asked.filter((one) => one.memberCode === memberCode)).toHaveLength(1);
  expect(asked.at(-1)!.by).toBe(userOf(store, 'worker').id);

  // A merge that a reviewer has refused meanwhile can be requested again.
  reviewMerges(store, userOf(store, 'district'), asked, false, 'Of another family');
  await press(page, 'Great');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await press(page, 'Start Merging');
  await expect(page.getByRole('dialog')).toContainText('Rejected');
  await add('Phanindra Das');
  await expect(page.getByRole('button', { name: 'Merge codes' })).toBeVisible();
});

test('a request whose answer was lost is not filed a second time', async ({ page, service }) => {
  const loseAnswers = (address: string) =>
    page.route(address, async (route) => {
      if (route.request().method() === 'POST') await route.fetch();
      await route.abort();
    });
  await signIn(page);
  await openFromMenu(page, 'Merge FC');
  await page.keyboard.press('Escape');
  await search(page, 'Enter serial number', samples.updatedByAnother);
  await press(page, 'Start Merging');
  await press(page, 'Add another FC');
  await search(page, 'Enter family code', samples.family);
  await pick(page, 'Kamala Das');
  await press(page, 'Continue');
  const sent = requests(page);
  const sendFamilies = async () => {
    await press(page, 'Merge codes');
    await press(page, 'Yes, merge');
  };
  await loseAnswers('**/members/merge-family-code/*');
  await sendFamilies();
  await expect(page.getByText('Unable to reach the server')).toBeVisible();
  await page.unrouteAll();
  await sendFamilies();
  await expect(page.getByRole('status')).toHaveText('Merged successfully!');
  expect(sent).toHaveLength(1);
  await press(page, 'Great');

  await openFromMenu(page, 'Merge Data');
  await page.getByRole('radio', { name: 'S.No.' }).click();
  await search(page, 'Enter kx approved sl no.', freshMember(service).memberKey);
  await press(page, 'Continue');
  await press(page, 'Add Serial no.');
  await search(page, 'Enter serial number', samples.linked);
  await press(page, 'Select data');
  await press(page, 'Yes, Continue');
  await press(page, 'Continue');
  await press(page, 'Add Family code');
  await search(page, 'Enter Family code', samples.family);
  await pick(page, 'Phanindra Das');
  await press(page, 'Proceed');
  await press(page, 'Yes, Continue');
  await press(page, 'Continue');
  await pick(page, 'Phanindra Das');
  await press(page, 'Proceed');
  await loseAnswers('**/member/sl/FC/merge/request');
  // The app can still ask whether the request has arrived.
  await press(page, 'Submit merge request');
  await expect(page.getByRole('status')).toHaveText('The merge request is filed');
  expect(sent).toHaveLength(2);
  await press(page, 'Track now');
  await page.getByRole('tab', { name: 'Merged FCs' }).click();
  await expect(page.getByRole('article').first()).toContainText('Phanindra Das');
});

test('one request merges serial numbers and family codes, and can’t be sent a second time', async ({
  page,
  service,
}) => {
  const member = freshMember(service);
  const elsewhere = familyMerges(service.store).find(
    ({ status, memberCode }) => status === mergeStatus.pending && memberCode !== member.memCode,
  )!;
  const taken = findPerson(service.store, elsewhere.memberCode)!;

  await signIn(page);
  await openFromMenu(page, 'Merge Data');
  await page.getByRole('radio', { name: 'S.No.' }).click();
  await search(page, 'Enter kx approved sl no.', member.memberKey);
  await page.getByRole('button', { name: 'Continue' }).dblclick();
  await expect(step(page, 'Does dikshyarthi have multiple serial numbers?')).toBeVisible();

  const select = async (answer: string) => {
    await press(page, 'Add Serial no.');
    await search(page, 'Enter serial number', samples.linked);
    await press(page, 'Select data');
    await expect(page.getByText('Names not matching !!')).toBeVisible();
    await press(page, answer);
  };
  await select('No, cancel');
  await page.keyboard.press('Escape');
  await expect(page.getByRole('button', { name: 'Skip this step' })).toBeVisible();
  await select('Yes, Continue');
  await press(page, 'Continue');

  await expect(step(page, 'Does dikshyarthi have multiple family codes?')).toBeVisible();
  await press(page, 'Add Family code');
  const sureOf = async (familyCode: string, name: string) => {
    await search(page, 'Enter Family code', familyCode);
    await pick(page, name);
    await press(page, 'Proceed');
    await press(page, 'Yes, Continue');
  };
  await sureOf(taken.familyCode, taken.name);
  await expect(toast(page, 'This member is part of another merge request')).toBeVisible();
  await sureOf(samples.family, 'Kamala Das');
  await press(page, 'Continue');
  await pick(page, 'Kamala Das');
  await expectAccessible(page);
  await press(page, 'Proceed');

  await expect(step(page, 'Merge summary')).toBeVisible();
  await expect(page.getByText(`${samples.family} (primary)`)).toBeVisible();
  await page.getByRole('textbox', { name: 'Comments' }).fill('SAME PERSON');
  await expectAccessible(page);
  const sent = requests(page);
  await press(page, 'Submit merge request');
  await expect(page.getByRole('status')).toHaveText('Merge request submitted successfully');
  expect(sent).toMatchObject([
    {
      slMergeReqData: {
        primaryMemKey: null,
        mergeRequestMemKeys: [samples.linked, member.memberKey],
      },
      fcMergeReqData: {
        memKey: member.memberKey,
        fcData: [
          { fc: samples.family, isPrimary: true },
          { fc: member.memberFamilyCode, isPrimary: false },
        ],
      },
      comments: 'SAME PERSON',
    },
  ]);

  // Back at the form nothing is left to send, and the next serial number has to wait for a review.
  await page.keyboard.press('Escape');
  await expect(page.getByRole('button', { name: `${samples.linked}, Pending` })).toBeVisible();
  await press(page, 'Add Serial no.');
  await expect(toast(page, 'Please wait a bit')).toBeVisible();
  await press(page, 'Skip this step');
  await press(page, 'Continue');
  await expect(toast(page, 'Please add at least one')).toBeVisible();

  await press(page, 'Work history');
  await press(page, 'Back');
  await openFromMenu(page, 'Work History');
  await page.getByRole('tab', { name: 'Merged FCs' }).click();
  await expect(page.getByRole('article').first()).toContainText(String(member.memberKey));
  await expect(page.getByRole('article').first()).toContainText('Kamala Das');
});

test('a double tap neither clears what it has searched for nor removes two family codes', async ({
  page,
  service,
}) => {
  const member = freshMember(service);
  await signIn(page);
  await openFromMenu(page, 'Merge Data');
  await page.getByPlaceholder('Enter kx approved fc').fill(member.memberFamilyCode!);
  await tapTwice(page, page.getByRole('button', { name: 'Search', exact: true }));
  await pick(page, member.memName!);
  await press(page, 'Proceed');

  for (const name of ['Kamala Das', 'Phanindra Das']) {
    await press(page, 'Add Family code');
    await search(page, 'Enter Family code', samples.family);
    await pick(page, name);
    await press(page, 'Proceed');
    await press(page, 'Yes, Continue');
  }
  const remove = page.getByRole('button', { name: 'Remove data', disabled: false });
  await expect(remove).toHaveCount(2);
  await tapTwice(page, remove.first());
  await expect(remove).toHaveCount(1);
});

test('no merge can be added until the earlier requests have loaded', async ({ page, service }) => {
  const member = freshMember(service);
  const history = '**/member/sl/merge/check?*';
  await page.route(history, (route) => route.abort());
  await signIn(page);
  await openFromMenu(page, 'Merge Data');
  await search(page, 'Enter kx approved fc', member.memberFamilyCode!);
  await pick(page, member.memName!);
  await press(page, 'Proceed');
  await press(page, 'Skip this step');
  await expect(step(page, 'Does dikshyarthi have multiple serial numbers?')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Try again' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Add Serial no.' })).toBeHidden();

  await page.unroute(history);
  await press(page, 'Try again');
  await press(page, 'Add Serial no.');
  await search(page, 'Enter serial number', samples.linked);
  await press(page, 'Select data');
  await press(page, 'Yes, Continue');
  await press(page, 'Continue');

  await expect(step(page, 'Merge summary')).toBeVisible();
  const sending = '**/member/sl/FC/merge/request';
  await page.route(sending, (route) => route.abort());
  await press(page, 'Submit merge request');
  await expect(toast(page, 'Unable to reach the server')).toBeVisible();
  await page.unroute(sending);
  const sent = requests(page);
  await page.getByRole('button', { name: 'Submit merge request' }).dblclick();
  await expect(page.getByRole('status')).toHaveText('Merge request submitted successfully');
  expect(sent).toMatchObject([
    { slMergeReqData: { mergeRequestMemKeys: [samples.linked, String(member.memberKey)] } },
  ]);
  await press(page, 'Track now');
  await expect(page.getByRole('tab', { selected: true })).toHaveText('Member Updates');
});
