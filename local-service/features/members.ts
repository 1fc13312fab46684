import { formatDate } from '../../src/common/dates';
import { getGlobalPermissionFromPage } from '../../src/session/permissions';
import { Refusal, type Operations } from '../operation';
import { recordStatuses, statusCode, type Member, type PhilPerson } from '../records';
import { surnames } from '../registry';
import type { Store } from '../store';

type Comparison = (value: string, text: string) => boolean;

const equals: Comparison = (value, text) => value === text;
const begins: Comparison = (value, text) => value.startsWith(text);
const contains: Comparison = (value, text) => value.includes(text);
const comparisons: Record<string, Comparison> = { EX: equals, SW: begins, CN: contains };

const plain = (text?: string | null) => (text ?? '').trim().toLowerCase();

/** Whether the value answers to what was asked; nothing asked suits every value. */
const suits = (value: string | null | undefined, asked: string | undefined, by: Comparison) =>
  !asked || by(plain(value), plain(asked));

const hasWord = (text: string, start: string) => contains(` ${plain(text)}`, ` ${plain(start)}`);

function splitName(name?: string | null) {
  const words = name?.split(' ') ?? [];
  const last = words.length > 1 ? words.pop() : '';
  const [first = '', ...middle] = words;
  return { first, middle: middle.join(' '), last };
}

const addressOf = (member: Member) => ({
  line: member.permanentAddressLine1 ?? member.addressPermanent,
  pin: member.permanentPin ?? member.recommendedPinCode,
  district: member.permanentDistrict ?? member.recommendedDistrict,
  state: member.permanentState ?? member.recommendedState,
});

function hitOf(member: Member) {
  const name = splitName(member.fullName);
  const guardian = splitName(member.guardianName);
  const { line, pin, district, state } = addressOf(member);
  return {
    mk: String(member.memberKey),
    fn: `${name.first} ${name.middle}`.trim(),
    ln: name.last,
    gfn: `${guardian.first} ${guardian.middle}`.trim(),
    gln: guardian.last,
    add: line,
    pn: pin,
    dn: district,
    st: state,
    rn: member.ritwikName,
    md: formatDate(member.memberShipDate),
    rs: member.recordStatus,
  };
}

function pageOf(members: Member[], pageNo: string | number, pageSize: string | number) {
  const start = (Number(pageNo) - 1) * Number(pageSize);
  return { data: { memberList: members.slice(start, start + Number(pageSize)).map(hitOf) } };
}

const findMembers = (store: Store, memberKey: string | number) =>
  store.members.filter((member) => String(member.memberKey) === String(memberKey).trim());

function findMember(store: Store, memberKey: string): Member {
  const [member] = findMembers(store, memberKey);
  if (!member) throw new Refusal('No member has this serial number', 404);
  return member;
}

const userName = (store: Store, id?: number | null) => {
  const profile = store.users.find((user) => user.id === id)?.profile;
  return profile && `${profile.first_name} ${profile.last_name}`;
};

/** Numbers in full are for those who ask for one, and for corrections. */
const masked = (phone?: string | null) => phone && `XXXXXX${phone.slice(-4)}`;

function detailsOf(store: Store, member: Member) {
  const { memberKey, primaryMemKey } = member;
  const merged = store.members.filter((other) => other.primaryMemKey === memberKey);
  return {
    ...member,
    memberKey: String(memberKey),
    contactNumber: masked(member.contactNumber),
    updatedByFWName: userName(store, member.updatedBy),
    isPrimary: merged.length > 0,
    memKeysMergeRecords: primaryMemKey
      ? [String(primaryMemKey)]
      : merged.map((other) => String(other.memberKey)),
    suggestedRitwikiName: member.suggestedRitwikName,
    permanentLandmark: member.permanentAddressLine2,
    presentLandmark: member.presentAddressLine2,
  };
}

/** What only the service can read; the app sends it back as it came. */
const sealed = (value = '0') => Buffer.from(`kx:${value}`).toString('base64');

const familyOf = (store: Store, familyCode: string) =>
  store.philPersons.filter((person) => person.familyCode === familyCode);

const choiceOf = (person: PhilPerson) => ({
  mem_key: person.code,
  mem_name: person.name,
  mem_surname: person.surname,
  mem_family_code: person.familyCode,
  mem_last_transaction_date: formatDate(person.lastOffering) ?? '0',
  enc_mem_key: sealed(person.code),
  enc_last_transaction_date: sealed(person.lastOffering),
});

function updateStatusOf(store: Store, person: PhilPerson) {
  const { code, familyCode, panNo, adharNo, hasDocumentImage = false } = person;
  const member = store.members.find(({ memCode }) => memCode === code);
  const { state, district } = member ? addressOf(member) : person;
  const notFound = person.notFoundBy && {
    rs: 'KXNF Added',
    ub: userName(store, person.notFoundBy),
  };
  const record = member && {
    mk: String(member.memberKey),
    memberName: member.fullName,
    rs: recordStatuses[member.recordStatus],
    contactNo: masked(member.contactNumber),
  };
  return {
    mc: code,
    fc: familyCode,
    emc: sealed(code),
    efc: sealed(familyCode),
    philName: `${person.name} ${person.surname}`,
    st: state,
    dn: district,
    lastIvDate: formatDate(person.lastOffering),
    panNo,
    adharNo,
    docSubmitted: Boolean(panNo || adharNo),
    panSubmitted: Boolean(panNo),
    adharSubmitted: Boolean(adharNo),
    docUploaded: hasDocumentImage,
    panUploaded: hasDocumentImage && Boolean(panNo),
    adharUploaded: hasDocumentImage && Boolean(adharNo),
    ...(record ?? notFound),
  };
}

/** What a correction changes in the record. */
const correctable = [
  'memStatus',
  'inactiveReason',
  'memberFamilyCode',
  'memCode',
  'memName',
  'memSurname',
  'contactNumber',
  'email',
  'suggestedMemberName',
  'suggestedGuardianName',
  'suggestedRitwikName',
  'suggestedRitwikCode',
  'involvedWorkers',
  'comments',
  ...['permanent', 'present'].flatMap((block) =>
    ['AddressLine1', 'AddressLine2', 'Pin', 'State', 'District', 'PO'].map((line) => block + line),
  ),
];

const workersCalled = (store: Store, text: string) =>
  store.workers.filter(({ name }) => hasWord(name, text));

export const memberOperations: Operations = {
  'GET v1/search/members/global/withsearchkey/:searchString/:pageNo/:pageSize': ({
    store,
    path,
  }) => {
    const words = path.searchString.split(' ').filter(Boolean);
    const found = store.members.filter(({ memberKey, fullName }) =>
      words.every((word) => hasWord(`${memberKey} ${fullName}`, word)),
    );
    return pageOf(found, path.pageNo, path.pageSize);
  },
  'POST v1/search/members/global/withcriteria': ({ store, body }) => {
    const found = store.members.filter((member) => {
      const name = splitName(member.fullName);
      const guardian = splitName(member.guardianName);
      const { line, pin, district, state } = addressOf(member);
      return (
        suits(name.first, body.firstName, begins) &&
        suits(name.middle, body.middleName, begins) &&
        suits(name.last, body.lastName, begins) &&
        suits(guardian.first, body.guardian_first_name, begins) &&
        suits(guardian.middle, body.guardian_middle_name, begins) &&
        suits(guardian.last, body.guardian_last_name, begins) &&
        suits(line, body.address, contains) &&
        suits(pin, body.pinCode, equals) &&
        suits(district, body.district_name, equals) &&
        suits(state, body.state_name, equals) &&
        suits(member.memberShipDate, body.mship_date, equals) &&
        suits(member.ritwikCode, body.rc, equals)
      );
    });
    return pageOf(found, body.pageNo, body.pageSize);
  },
  'POST v1/searchMembers': ({ store, body }) => {
    const by = comparisons[body.sType];
    const found = store.members.filter((member) => {
      const name = splitName(member.fullName);
      const guardian = splitName(member.guardianName);
      return (
        suits(name.first, body.fName, by) &&
        suits(name.last, body.lName, by) &&
        suits(guardian.first, body.guardianFirstName, by) &&
        suits(guardian.last, body.guardianLastName, by)
      );
    });
    return pageOf(found, body.pageNo, body.offSet);
  },
  'GET v1/globalSearch/:memKey': ({ store, path }) => ({
    data: findMembers(store, path.memKey).map((member) => detailsOf(store, member)),
  }),
  'GET v1/members/access-contact-number': ({ store, user, query }) => {
    const member = findMember(store, query.memKey);
    const { state, district } = addressOf(member);
    const rights = getGlobalPermissionFromPage(
      user.permissions,
      'Are You Updated',
      1,
      'Master Search',
      state,
      district,
    );
    if (!rights.includes('can_access_contact_no')) {
      throw new Refusal('You may not see contact numbers in this district');
    }
    return { data: member.contactNumber };
  },

  'POST v1/members/family-members-updated': ({ store, body }) => ({
    data: {
      memberList: familyOf(store, body.familyCode).map((person) => updateStatusOf(store, person)),
    },
  }),
  'GET v1/verifyMembers/:fc': ({ store, path }) => ({
    data: familyOf(store, path.fc).map(choiceOf),
  }),

  'POST v2/membersSearch': ({ store, body }) => ({
    data: findMembers(store, body.memberKey).map((member) => ({
      ...member,
      contactNumber: masked(member.contactNumber),
      memberShipDate: formatDate(member.memberShipDate),
      phlMemberCode: member.memCode,
    })),
  }),
  'GET v1/specificMember/:memberKey': ({ store, path }) => {
    const member = findMember(store, path.memberKey);
    const person = store.philPersons.find(({ code }) => code === member.memCode);
    const seals = person && {
      encryptedMemCode: sealed(person.code),
      encryptedLastIshtabhrityDate: sealed(person.lastOffering),
    };
    return { data: { ...member, ...seals } };
  },
  'PATCH v1/members/:memberCode': ({ store, user, path, body }) => {
    const member = findMember(store, path.memberCode);
    const sent = {
      ...body,
      permanentAddressLine2: body.permanentLandmark,
      presentAddressLine2: body.presentLandmark,
    };
    for (const field of correctable) {
      const value = sent[field];
      if (value !== undefined) Object.assign(member, { [field]: value === '' ? null : value });
    }
    member.recordStatus = statusCode('FW Completed');
    member.updatedBy = user.id;
    member.migrationReviewed = 0;
    member.migrated = 0;
    return { message: 'Member details updated successfully' };
  },

  'GET v2/ritwiks/:searchString': ({ store, path }) => ({
    data: workersCalled(store, path.searchString).map((worker) => ({
      wfn: worker.name,
      rc: worker.code,
      pt: worker.type,
      st: worker.state,
      dst: worker.district,
    })),
  }),
  'GET v1/ritwiks/:searchString': ({ store, path }) => ({
    data: workersCalled(store, path.searchString).map((worker) => ({
      dwd_worker_name: worker.name,
      dwd_ritwik_code: worker.code,
      dwd_state_name: worker.state,
      dwd_district_name: worker.district,
    })),
  }),
  'GET v1/workers/:searchWK': ({ store, path }) => ({
    data: workersCalled(store, path.searchWK).map(({ name, code, type, ...place }) => ({
      fullName: name,
      ritwikCode: code,
      workerType: type,
      ...place,
    })),
  }),
  'GET v1/member/surnames': ({ query }) => ({
    data: surnames.filter((surname) => hasWord(surname, query.input)),
  }),
};
