import { formatDate } from '../../src/common/dates';
import { getGlobalPermissionFromPage } from '../../src/session/permissions';
import { begins, contains, equals, hasWord, matchesFilter, pageOf } from '../lists';
import { splitName } from '../names';
import { Refusal, type Operations } from '../operation';
import { recordStatuses, type Member, type PhilPerson } from '../records';
import { correctionsOf } from '../shared/corrections';
import {
  addressOf,
  familyOf,
  findMember,
  masked,
  membersWith,
  philNameOf,
  sealed,
} from '../shared/members';
import { userName } from '../shared/staff';
import type { Store } from '../store';

const comparisons = { EX: equals, SW: begins, CN: contains };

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
    rejectedReasonByDA: correctionsOf(store, member).at(-1)?.reviews.at(-1)?.reason,
  };
}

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
    philName: philNameOf(person),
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

const hits = (members: Member[], pageNo: unknown, pageSize: unknown) => ({
  data: { memberList: pageOf(members, pageNo, pageSize).map(hitOf) },
});

export const memberSearchOperations: Operations = {
  'GET v1/search/members/global/withsearchkey/:searchString/:pageNo/:pageSize': ({
    store,
    path,
  }) => {
    const words = path.searchString.split(' ').filter(Boolean);
    const found = store.members.filter(({ memberKey, fullName }) =>
      words.every((word) => hasWord(`${memberKey} ${fullName}`, word)),
    );
    return hits(found, path.pageNo, path.pageSize);
  },
  'POST v1/search/members/global/withcriteria': ({ store, body }) => {
    const found = store.members.filter((member) => {
      const name = splitName(member.fullName);
      const guardian = splitName(member.guardianName);
      const { line, pin, district, state } = addressOf(member);
      return (
        matchesFilter(name.first, body.firstName, begins) &&
        matchesFilter(name.middle, body.middleName, begins) &&
        matchesFilter(name.last, body.lastName, begins) &&
        matchesFilter(guardian.first, body.guardian_first_name, begins) &&
        matchesFilter(guardian.middle, body.guardian_middle_name, begins) &&
        matchesFilter(guardian.last, body.guardian_last_name, begins) &&
        matchesFilter(line, body.address, contains) &&
        matchesFilter(pin, body.pinCode) &&
        matchesFilter(district, body.district_name) &&
        matchesFilter(state, body.state_name) &&
        matchesFilter(member.memberShipDate, body.mship_date) &&
        matchesFilter(member.ritwikCode, body.rc)
      );
    });
    return hits(found, body.pageNo, body.pageSize);
  },
  'POST v1/searchMembers': ({ store, body }) => {
    const by = comparisons[body.sType as keyof typeof comparisons];
    const found = store.members.filter((member) => {
      const name = splitName(member.fullName);
      const guardian = splitName(member.guardianName);
      return (
        matchesFilter(name.first, body.fName, by) &&
        matchesFilter(name.last, body.lName, by) &&
        matchesFilter(guardian.first, body.guardianFirstName, by) &&
        matchesFilter(guardian.last, body.guardianLastName, by)
      );
    });
    return hits(found, body.pageNo, body.offSet);
  },
  'GET v1/globalSearch/:memKey': ({ store, path }) => ({
    data: membersWith(store, path.memKey).map((member) => detailsOf(store, member)),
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
};
