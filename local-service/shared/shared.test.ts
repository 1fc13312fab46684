import { count } from '../areas';
import type { Member, RecordStatus } from '../records';
import { samples } from '../registry';
import { createStore, type Store } from '../store';
import type { User } from '../users';
import { correctionsOf, fileCorrection, outcomeOf, reviewCorrection } from './corrections';
import {
  findMember,
  isActive,
  isDefaulter,
  isInactive,
  isStagnant,
  markDeceased,
  memberFigures,
  membersIn,
  personOf,
} from './members';
import { requestSerialMerges, reviewMerges, serialMerges } from './merges';
import { isReachedBy, isRestored, reachMember } from './reaches';
import { addToWishlist, createWishlist, itemsOf, wishlistOf, wishlists } from './wishlists';

const userOf = (store: Store, name: string) =>
  store.users.find(({ email }) => email === `${name}@kx.example`)!;

const nadia = { state: 'WEST BENGAL', district: 'NADIA' };

const figuresOf = (store: Store, user: string, area = {}) =>
  memberFigures(store, userOf(store, user), area, {
    all: (members) => members.length,
    active: count(isActive),
    inactive: count(isInactive),
    stagnant: count(isStagnant),
    defaulters: count((member: Member) => isDefaulter(store, member)),
  });

const sum = (rows: ReturnType<typeof figuresOf>, name: keyof ReturnType<typeof figuresOf>[0]) =>
  rows.reduce((total, row) => total + row[name], 0);

test('the figures of an area add up from the areas below it and match the lists behind them', () => {
  const store = createStore(400);
  const [westBengal] = figuresOf(store, 'nation');
  const districts = figuresOf(store, 'nation', { state: nadia.state });
  const pins = figuresOf(store, 'nation', nadia);
  const inNadia = districts.find(({ district }) => district === nadia.district)!;
  for (const name of ['all', 'active', 'inactive', 'stagnant', 'defaulters'] as const) {
    expect(sum(districts, name)).toBe(westBengal[name]);
    expect(sum(pins, name)).toBe(inNadia[name]);
    expect(inNadia[name]).toBeGreaterThan(0);
  }
  expect(inNadia.active + inNadia.inactive + inNadia.stagnant).toBe(inNadia.all);
  const stagnant = membersIn(store, userOf(store, 'nation'), nadia).filter(isStagnant);
  expect(stagnant).toHaveLength(inNadia.stagnant);
});

test('a user sees the figures of his own area only', () => {
  const store = createStore(400);
  const all = figuresOf(store, 'nation', { state: 'ODISHA' });
  const rows = figuresOf(store, 'several');
  expect(rows.map(({ state }) => state)).toEqual(['ASSAM', 'ODISHA']);
  expect(rows[1].all).toBe(
    sum(
      all.filter(({ district }) => district !== 'BALASORE'),
      'all',
    ),
  );
});

test('a corrected member is stagnant no more, until a reviewer resets his record', () => {
  const store = createStore(0);
  const member = findMember(store, samples.updatable);
  fileCorrection(store, userOf(store, 'worker'), member, { memStatus: 2, email: '' });
  expect([isStagnant(member), isActive(member), member.email]).toEqual([false, true, null]);
  reviewCorrection(store, userOf(store, 'district'), member, 'DA Reset');
  expect(isStagnant(member)).toBe(true);
  expect(correctionsOf(store, member).map(outcomeOf)).toEqual(['DA Reset']);
});

test('a correction or review that would undo a colleague’s work is refused', () => {
  const store = createStore(0);
  const member = findMember(store, samples.updatable);
  const [worker, colleague, admin, nation] = ['worker', 'colleague', 'district', 'nation'].map(
    (name) => userOf(store, name),
  );
  const correct = (user: User) => () => fileCorrection(store, user, member, { memStatus: 2 });
  const review = (user: User, status: RecordStatus) => () =>
    reviewCorrection(store, user, member, status);

  correct(worker)();
  expect(correct(colleague)).toThrow('Tapan Mondal has corrected this record already');
  review(admin, 'DA Rejected')();
  expect(review(nation, 'SU Approved')).toThrow('Asha Sen has reviewed this record already');
  expect(correct(colleague)).toThrow('Tapan Mondal');
  correct(worker)();
  review(admin, 'DA Approved')();
  expect(review(admin, 'DA Rejected')).toThrow('Asha Sen');
  review(nation, 'SU Approved')();
  expect(correct(worker)).toThrow('Tapan Mondal');
});

test('a reached defaulter is restored by an offering, and a deceased member is no defaulter', () => {
  const store = createStore(0);
  const worker = userOf(store, 'worker');
  const gopal = findMember(store, samples.updatedByAnother);
  expect(isDefaulter(store, gopal)).toBe(true);
  reachMember(store, worker, gopal.memberKey, { notes: '', lat: '23', long: '88' });
  expect([isReachedBy(store, worker, gopal), isRestored(store, gopal)]).toEqual([true, false]);

  markDeceased(gopal);
  expect(isDefaulter(store, gopal)).toBe(false);
  gopal.memStatus = 2;
  const person = personOf(store, gopal)!;
  const today = new Date().toISOString().slice(0, 10);
  Object.assign(person, { offeringBefore: person.lastOffering, lastOffering: today });
  expect([isDefaulter(store, gopal), isRestored(store, gopal)]).toEqual([false, true]);
});

test('a member is in one shared wishlist at most', () => {
  const store = createStore(0);
  const [worker, colleague] = [userOf(store, 'worker'), userOf(store, 'colleague')];
  createWishlist(store, worker, { ...nadia, kind: 'shared', title: 'Monday' });
  createWishlist(store, colleague, { ...nadia, kind: 'shared', title: 'Tuesday' });
  const [monday, tuesday] = wishlists(store).slice(-2);
  addToWishlist(store, worker, monday, [String(samples.updatable)]);
  expect(wishlistOf(store, samples.updatable)).toBe(monday);
  expect(() => addToWishlist(store, colleague, tuesday, [samples.updatable])).toThrow('Monday');
  expect(itemsOf(store, tuesday)).toEqual([]);
});

test('an approved merge takes a record out of the lists, and a later rejection changes nothing', () => {
  const store = createStore(0);
  const [worker, admin] = [userOf(store, 'worker'), userOf(store, 'district')];
  const asked = { into: samples.primary, memberKey: samples.updatedByAnother, comments: '' };
  requestSerialMerges(store, worker, [{ ...asked, source: 'FWREQUESTED' }]);
  const request = serialMerges(store).at(-1)!;
  reviewMerges(store, admin, [request], true, 'SAME PERSON');
  reviewMerges(store, admin, [request], false, 'TOO LATE');
  expect(request).toMatchObject({ status: 2, reason: 'SAME PERSON', reviewedBy: admin.id });
  expect(membersIn(store, worker).map(({ memberKey }) => memberKey)).not.toContain(asked.memberKey);
});
