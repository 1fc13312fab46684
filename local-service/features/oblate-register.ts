import { contains, equals, matchesFilter, pageOf } from '../lists';
import { splitName } from '../names';
import { Refusal, type Call, type Operations } from '../operation';
import type { Member, PhilPerson } from '../records';
import { completeEntry, entriesOf, fileEntry, type Entry } from '../shared/entries';
import {
  addressOf,
  findPerson,
  initiatedBy,
  isActive,
  isInactive,
  membersWith,
  personOf,
} from '../shared/members';
import { userName } from '../shared/staff';
import type { Store } from '../store';
import type { User } from '../users';

/** The members whom the signed-in ritwik has initiated, the newest first. */
const oblatesOf = (store: Store, { ritwikCode }: User) =>
  initiatedBy(store, ritwikCode).sort((one, other) =>
    (other.memberShipDate ?? '').localeCompare(one.memberShipDate ?? ''),
  );

function oblateRow(store: Store, member: Member) {
  const name = splitName(member.fullName);
  const guardian = splitName(member.guardianName);
  const { line, pin, district, state } = addressOf(member);
  return {
    mk: member.memberKey,
    rs: String(member.recordStatus),
    ub: userName(store, member.updatedBy),
    fn: `${name.first} ${name.middle}`.trim(),
    ln: name.last,
    gfn: `${guardian.first} ${guardian.middle}`.trim(),
    gln: guardian.last,
    rn: member.ritwikName,
    mob: member.contactNumber,
    md: member.memberShipDate,
    add: line,
    dn: district,
    st: state,
    pn: pin,
    mst: String(member.memStatus ?? ''),
  };
}

function isAskedFor({ body }: Call) {
  return (member: Member) => {
    const { pin, district, state } = addressOf(member);
    return (
      matchesFilter(member.fullName, body.oblateName, contains) &&
      matchesFilter(state, body.stateName) &&
      matchesFilter(district, body.districtName) &&
      matchesFilter(pin, body.pinCode) &&
      matchesFilter(member.memStatus, body.memStatus, equals) &&
      matchesFilter(member.recordStatus, body.recStatus, equals)
    );
  };
}

/** A draft, with the service's own names for its fields. */
const draftRow = ({ memberKey, form }: Entry) => {
  const {
    devoteeFirstName: fName,
    devoteeMiddleName: mName = null,
    devoteeLastName: lName,
    guardianFirstName: gfName,
    guardianMiddleName: gmName = null,
    guardianLastName: glName,
    dikshaPranami,
    acharyaPranami,
    dateOfInit: initDate,
    mobile: contactNo,
    placeOfInit: initiationPlace,
    permAddrs: permAddress,
    presAddrs: presAddress,
    ...others
  } = form;
  return {
    ...others,
    ...{ memKey: memberKey, fName, mName, lName, gfName, gmName, glName },
    ...{ initDate, contactNo, initiationPlace, permAddress, presAddress },
    kxrnm: Number(dikshaPranami ?? 0),
    aprnm: Number(acharyaPranami ?? 0),
  };
};

const kxDetails = (store: Store, member: Member) => {
  const { first, middle, last } = splitName(member.fullName);
  const { line, pin, district, state } = addressOf(member);
  return {
    FAMILY_CODE: member.memberFamilyCode ?? personOf(store, member)?.familyCode,
    KX_SERIAL_NUMBER: member.memberKey,
    PHL_MEMBER_CODE: member.memCode,
    FIRST_NAME: first,
    MIDDLE_NAME: middle,
    LAST_NAME: last,
    GUARDIAN_NAME: member.guardianName,
    NEW_PERMANENT_ADDRESS: line,
    PINCODE: pin,
    STATE_NAME: state,
    DISTRICT_NAME: district,
  };
};

const philDetails = (person: PhilPerson) => ({
  FAMILY_CODE: person.familyCode,
  FIRST_NAME: person.name,
  MIDDLE_NAME: '',
  LAST_NAME: person.surname,
  ADDRESS: person.address,
  PINCODE: person.pin,
  STATE_NAME: person.state,
  DISTRICT_NAME: person.district,
});

const file =
  (kind: Entry['kind'], mode: Entry['mode'], message: string) =>
  ({ store, user, body }: Call) => {
    const { memberKey } = fileEntry(store, user, { kind, mode, form: { ...body } });
    return { message, data: kind === 'kx' ? { mem_key: memberKey } : null };
  };

const REGISTERED = 'New oblate added successfully';

export const oblateRegisterOperations: Operations = {
  'POST v1/ritwiks/me/oblatecounts': ({ store, user }) => {
    const oblates = oblatesOf(store, user);
    return {
      data: {
        TotalRecords: oblates.length,
        TotalActiveRecords: oblates.filter(isActive).length,
        TotalInactiveRecords: oblates.filter(isInactive).length,
      },
    };
  },
  'GET v1/ritwiks/me/activity': () => ({ data: [] }),
  'POST v1/ritwiks/me/oblates': (call) => {
    const { store, user, body } = call;
    const found = oblatesOf(store, user).filter(isAskedFor(call));
    const rows = pageOf(found, body.page ?? body.pageNo, body.pageSize);
    return { data: rows.map((member) => oblateRow(store, member)) };
  },

  'GET v1/oblate/offline/draft/list': ({ store, user }) => ({
    data: entriesOf(store, user, 'kx')
      .filter(({ isPending }) => isPending)
      .map(draftRow),
  }),
  'POST v1/add/new/oblate/online': file('kx', 'online', REGISTERED),
  'POST v1/add/new/oblate/offline': file('kx', 'offline', 'Serial number generated'),
  'PUT v1/oblate/update/offline/data/:serialNumber': ({ store, user, path, body }) => {
    const entry = entriesOf(store, user, 'kx').find(
      ({ memberKey, isPending }) => isPending && memberKey === Number(path.serialNumber),
    );
    if (!entry) throw new Refusal('There is no draft of this serial number', 404);
    completeEntry(store, entry, body);
    return { message: REGISTERED, data: { mem_key: entry.memberKey } };
  },

  'GET v1/member/details/kx-phil': ({ store, query }) => {
    const person = findPerson(store, query.memCode);
    const [member] = query.memKey
      ? membersWith(store, query.memKey)
      : store.members.filter(({ memCode }) => person && memCode === person.code);
    return {
      data: {
        kxData: member ? kxDetails(store, member) : null,
        philData: person ? philDetails(person) : null,
      },
    };
  },
  'POST v1/add/new/sp/online': file('sp', 'online', 'Swastayani entry added successfully'),
  'POST v1/add/new/sp/offline': file('sp', 'offline', 'Swastayani entry added successfully'),
};
