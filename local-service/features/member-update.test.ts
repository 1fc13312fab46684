import type { Call } from '../operation';
import { operations } from '../operations';
import { samples } from '../registry';
import { createStore, type Store } from '../store';

const ask = (store: Store, operation: string, sent: Partial<Call>): any =>
  operations[operation]({ store, user: store.users[0], ...sent } as Call);

const searchByName = (store: Store, pageNo: number): { mk: string }[] =>
  ask(store, 'GET v1/search/members/global/withsearchkey/:searchString/:pageNo/:pageSize', {
    path: { searchString: 'das', pageNo: String(pageNo), pageSize: '50' },
  }).data.memberList;

test('a filed correction shows wherever the member is read again', () => {
  const store = createStore(100);
  const family = ask(store, 'GET v1/verifyMembers/:fc', { path: { fc: samples.family } }).data;
  ask(store, 'PATCH v1/members/:memberCode', {
    path: { memberCode: String(samples.updatable) },
    body: {
      memStatus: 2,
      memberFamilyCode: samples.family,
      memCode: family[0].mem_key,
      email: '',
      suggestedRitwikName: 'Tapan Roy',
      permanentAddressLine1: '4, NEW ROAD, CUTTACK',
      permanentLandmark: 'NEAR THE FORT',
      permanentState: 'ODISHA',
    },
  });

  const memberKey = String(samples.updatable);
  const read = {
    serial: ask(store, 'POST v2/membersSearch', { body: { memberKey } }).data[0],
    record: ask(store, 'GET v1/specificMember/:memberKey', { path: { memberKey } }).data,
    details: ask(store, 'GET v1/globalSearch/:memKey', { path: { memKey: memberKey } }).data[0],
    hit: searchByName(store, 1).find(({ mk }) => mk === memberKey),
    family: ask(store, 'POST v1/members/family-members-updated', {
      body: { familyCode: samples.family },
    }).data.memberList[0],
  };
  expect(read).toMatchObject({
    serial: { recordStatus: 2, updatedBy: 1, migrationReviewed: 0, phlMemberCode: '5000000001' },
    record: {
      memStatus: 2,
      email: null,
      contactNumber: '5500100000',
      permanentAddressLine2: 'NEAR THE FORT',
      encryptedMemCode: family[0].enc_mem_key,
    },
    details: {
      updatedByFWName: 'Nirmal Roy',
      suggestedRitwikiName: 'Tapan Roy',
      permanentLandmark: 'NEAR THE FORT',
      contactNumber: 'XXXXXX0000',
    },
    hit: { rs: 2, add: '4, NEW ROAD, CUTTACK', st: 'ODISHA' },
    family: { mk: memberKey, rs: 'FW Completed', st: 'ODISHA' },
  });
});

test('the pages of a search hold each member once and come to an end', () => {
  const store = createStore(400);
  const pages = [1, 2, 3].map((pageNo) => searchByName(store, pageNo));
  const keys = pages.flat().map(({ mk }) => mk);
  expect(pages[0]).toHaveLength(50);
  expect(pages[1]).not.toHaveLength(0);
  expect(pages[2]).toHaveLength(0);
  expect(new Set(keys).size).toBe(keys.length);
});

test('each start builds the same registry, even if the members of an earlier one were changed', () => {
  const first = createStore(400);
  const untouched = structuredClone(first.members);
  first.members.forEach((member) => Object.assign(member, { fullName: 'Changed' }));
  expect(createStore(2000).members.slice(0, 400)).toEqual(untouched.slice(0, 400));
});
