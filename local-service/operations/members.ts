import { formatDate } from '../../src/common/dates';
import { getGlobalPermissionFromPage } from '../../src/session/permissions';
import { Refusal, type Operations } from '../operation';
import { recordStatuses, surnames, type Member, type PhilPerson } from '../registry';
import type { Store } from '../store';

const lower = (text: string | null | undefined) => (text ?? '').toLowerCase();

/** Whether one of the text's words begins like this. */
const hasWord = (text: string, start: string) => ` ${lower(text)}`.includes(` ${lower(start)}`);

function splitName(name: string | null) {
  const words = name?.split(' ') ?? [];
  const last = words.length > 1 ? words.pop() : undefined;
  const [first, ...middle] = words;
  return { first, middle: middle.join(' '), last };
}

function findMember(store: Store, memberKey: string): Member {
  const member = store.members.find((one) => String(one.memberKey) === memberKey);
  if (!member) throw new Refusal('No member has this serial number', 404);
  return member;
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
    fn: [name.first, name.middle].filter(Boolean).join(' '),
    ln: name.last,
    gfn: [guardian.first, guardian.middle].filter(Boolean).join(' '),
    gln: guardian.last,
    ...{ add: line, pn: pin, dn: district, st: state },
    rn: member.ritwikName,
    md: formatDate(member.memberShipDate),
    rs: member.recordStatus,
  };
}

const pageOf = (members: Member[], pageNo: unknown, pageSize: unknown) => {
  const start = (Number(pageNo) - 1) * Number(pageSize);
  return { data: { memberList: members.slice(start, start + Number(pageSize)).map(hitOf) } };
};

/** How the names search compares, by its code. */
const comparisons: Record<string, (value: string, text: string) => boolean> = {
  EX: (value, text) => value === text,
  SW: (value, text) => value.startsWith(text),
  CN: (value, text) => value.includes(text),
};

const maskPhone = (phone: string | null) => phone && `XXXXXX${phone.slice(-4)}`;

const userName = (store: Store, id: number | null) => {
  const profile = store.users.find((user) => user.id === id)?.profile;
  return profile ? `${profile.first_name} ${profile.last_name}` : null;
};

function detailsOf(store: Store, member: Member) {
  const merged = store.members.filter(({ primaryMemKey }) => primaryMemKey === member.memberKey);
  const linked = merged.length ? merged.map(({ memberKey }) => memberKey) : [member.primaryMemKey];
  return {
    ...member,
    memberKey: String(member.memberKey),
    updatedByFWName: userName(store, member.updatedBy),
    memKeysMergeRecords: linked.filter(Boolean).map(String),
    isPrimary: merged.length > 0,
    suggestedRitwikiName: member.suggestedRitwikName,
    contactNumber: maskPhone(member.contactNumber),
    permanentLandmark: member.permanentAddressLine2,
    presentLandmark: member.presentAddressLine2,
  };
}

/** Sealed for the app, which sends such values back as they are. */
const sealed = (value: string | null) => Buffer.from(`kx:${value ?? 0}`).toString('base64');

const familyMemberOf = (person: PhilPerson) => ({
  mem_key: person.code,
  mem_name: person.name,
  mem_surname: person.surname,
  mem_family_code: person.familyCode,
  mem_last_transaction_date: formatDate(person.lastOffering) ?? '0',
  enc_mem_key: sealed(person.code),
  enc_last_transaction_date: sealed(person.lastOffering),
});

function updateStatusOf(store: Store, person: PhilPerson) {
  const member = store.members.find(({ memCode }) => memCode === person.code);
  const { state, district } = member ? addressOf(member) : person;
  return {
    mc: person.code,
    fc: person.familyCode,
    emc: sealed(person.code),
    efc: sealed(person.familyCode),
    philName: `${person.name} ${person.surname}`,
    ...{ st: state, dn: district },
    lastIvDate: formatDate(person.lastOffering),
    ...(member && {
      mk: String(member.memberKey),
      memberName: member.fullName,
      rs: recordStatuses[member.recordStatus],
      contactNo: maskPhone(member.contactNumber),
    }),
    ...(!member &&
      person.notFoundBy && { rs: 'KXNF Added', ub: userName(store, person.notFoundBy) }),
    panNo: person.panNo ?? '',
    adharNo: person.adharNo ?? '',
    docSubmitted: Boolean(person.panNo ?? person.adharNo),
    panSubmitted: Boolean(person.panNo),
    adharSubmitted: Boolean(person.adharNo),
    docUploaded: person.hasDocumentImage,
    panUploaded: person.hasDocumentImage && Boolean(person.panNo),
    adharUploaded: person.hasDocumentImage && Boolean(person.adharNo),
  };
}

/** The fields of a correction, as it sends them and as the record keeps them. */
const correctable: Record<string, keyof Member> = {
  ...Object.fromEntries(
    [
      ...['memStatus', 'inactiveReason', 'memberFamilyCode', 'memCode', 'memName', 'memSurname'],
      ...['contactNumber', 'email', 'suggestedMemberName', 'suggestedGuardianName'],
      ...['suggestedRitwikName', 'suggestedRitwikCode', 'involvedWorkers', 'comments'],
      ...['permanentAddressLine1', 'permanentPin', 'permanentPO', 'permanentDistrict'],
      ...['permanentState', 'presentAddressLine1', 'presentPin', 'presentPO', 'presentDistrict'],
      'presentState',
    ].map((field) => [field, field]),
  ),
  permanentLandmark: 'permanentAddressLine2',
  presentLandmark: 'presentAddressLine2',
};

const workersCalled = (store: Store, text: string) =>
  store.workers.filter(({ name }) => hasWord(name, text.trim()));

export const memberOperations: Operations = {
  'GET v1/search/members/global/withsearchkey/:searchString/:pageNo/:pageSize': ({
    store,
    path,
  }) => {
    const words = path.searchString.split(' ').filter(Boolean);
    const found = store.members.filter(
      ({ memberKey, fullName }) =>
        words.length > 0 &&
        words.every((word) => hasWord(fullName, word) || String(memberKey).startsWith(word)),
    );
    return pageOf(found, path.pageNo, path.pageSize);
  },
  'POST v1/search/members/global/withcriteria': ({ store, body }) => {
    const found = store.members.filter((member) => {
      const name = splitName(member.fullName);
      const guardian = splitName(member.guardianName);
      const { line, pin, district, state } = addressOf(member);
      const begins = (value: string | undefined, text?: string) =>
        lower(value).startsWith(lower(text).trim());
      return (
        begins(name.first, body.firstName) &&
        begins(name.middle, body.middleName) &&
        begins(name.last, body.lastName) &&
        begins(guardian.first, body.guardian_first_name) &&
        begins(guardian.middle, body.guardian_middle_name) &&
        begins(guardian.last, body.guardian_last_name) &&
        lower(line).includes(lower(body.address).trim()) &&
        [
          [body.pinCode, pin],
          [body.state_name, state],
          [body.district_name, district],
          [body.mship_date, member.memberShipDate],
          [body.rc, member.ritwikCode],
        ].every(([asked, value]) => !asked || asked === value)
      );
    });
    return pageOf(found, body.pageNo, body.pageSize);
  },
  'POST v1/searchMembers': ({ store, body }) => {
    const matches = (value: string | undefined, text?: string) =>
      !text?.trim() || comparisons[body.sType](lower(value), lower(text).trim());
    const found = store.members.filter((member) => {
      const name = splitName(member.fullName);
      const guardian = splitName(member.guardianName);
      return (
        matches(name.first, body.fName) &&
        matches(name.last, body.lName) &&
        matches(guardian.first, body.guardianFirstName) &&
        matches(guardian.last, body.guardianLastName)
      );
    });
    return pageOf(found, body.pageNo, body.offSet);
  },
  'GET v1/globalSearch/:memKey': ({ store, path }) => ({
    data: store.members
      .filter(({ memberKey }) => String(memberKey) === path.memKey)
      .map((member) => detailsOf(store, member)),
  }),
  'GET v1/members/access-contact-number': ({ store, user, query }) => {
    const member = findMember(store, query.memKey);
    const { state, district } = addressOf(member);
    const rights = getGlobalPermissionFromPage(
      ...([user.permissions, 'Are You Updated', 1, 'Master Search', state, district] as const),
    );
    if (!rights.includes('can_access_contact_no')) {
      throw new Refusal('You may not see contact numbers of this district');
    }
    return { data: member.contactNumber };
  },

  'POST v1/members/family-members-updated': ({ store, body }) => ({
    data: {
      memberList: store.philPersons
        .filter(({ familyCode }) => familyCode === body.familyCode)
        .map((person) => updateStatusOf(store, person)),
    },
  }),
  'GET v1/verifyMembers/:fc': ({ store, path }) => ({
    data: store.philPersons.filter(({ familyCode }) => familyCode === path.fc).map(familyMemberOf),
  }),

  'POST v2/membersSearch': ({ store, body }) => ({
    data: store.members
      .filter(({ memberKey }) => String(memberKey) === String(body.memberKey).trim())
      .map((member) => ({
        ...member,
        memberShipDate: formatDate(member.memberShipDate),
        phlMemberCode: member.memCode,
      })),
  }),
  'GET v1/specificMember/:memberKey': ({ store, path }) => {
    const member = findMember(store, path.memberKey);
    return { data: { ...member, encryptedMemCode: member.memCode && sealed(member.memCode) } };
  },
  'PATCH v1/members/:memberCode': ({ store, user, path, body }) => {
    const member = findMember(store, path.memberCode);
    const corrections = Object.entries(correctable)
      .filter(([sent]) => sent in body)
      .map(([sent, kept]) => [kept, body[sent] === '' ? null : body[sent]]);
    Object.assign(member, Object.fromEntries(corrections), {
      recordStatus: recordStatuses.indexOf('FW Completed'),
      updatedBy: user.id,
      migrationReviewed: 0,
      migrated: 0,
    });
    return { message: 'Member details updated successfully' };
  },

  'GET v2/ritwiks/:searchString': ({ store, path }) => ({
    data: workersCalled(store, path.searchString).map((worker) => ({
      ...{ wfn: worker.name, rc: worker.code, pt: worker.type },
      ...{ st: worker.state, dst: worker.district },
    })),
  }),
  'GET v1/ritwiks/:searchString': ({ store, path }) => ({
    data: workersCalled(store, path.searchString).map((worker) => ({
      ...{ dwd_worker_name: worker.name, dwd_ritwik_code: worker.code },
      ...{ dwd_state_name: worker.state, dwd_district_name: worker.district },
    })),
  }),
  'GET v1/workers/:searchWK': ({ store, path }) => ({
    data: workersCalled(store, path.searchWK).map(({ name, code, type, ...place }) => ({
      ...{ fullName: name, ritwikCode: code, workerType: type, ...place },
    })),
  }),
  'GET v1/member/surnames': ({ query }) => ({
    data: surnames.filter((surname) => hasWord(surname, query.input.trim())),
  }),
};
