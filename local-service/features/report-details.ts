import { formatDate } from '../../src/common/dates';
import { areaOf } from '../areas';
import { matchesFilter, pageOf } from '../lists';
import type { Call, Operations } from '../operation';
import { statusCode, type Member } from '../records';
import {
  addressOf,
  isActive,
  isInactive,
  isStagnant,
  lapseChanges,
  lapseOf,
  masked,
  membersIn,
  periodOf,
  personOf,
} from '../shared/members';
import { reachesOf, reachTests } from '../shared/reaches';
import { userName } from '../shared/staff';
import { wishlistOf } from '../shared/wishlists';

/** The members of the area asked for who pass the test by which the figure is counted. */
const membersFor = ({ store, user, query }: Call, test: (member: Member) => unknown) =>
  membersIn(store, user, areaOf(query)).filter(test);

const standings: Record<string, (member: Member) => boolean> = {
  active: isActive,
  inactive: isInactive,
  stagnant: isStagnant,
};

const refusals = {
  DARejected: statusCode('DA Rejected'),
  SURejected: statusCode('SU Rejected'),
};

/** The app asks for a change by its index in this list. */
const changesByKey = ['added', 'offering', 'office', 'standing'] as const;

export const reportDetailsOperations: Operations = {
  'GET v1/print/members': (call) => {
    const { status = 'stagnant', pageNo, pageSize } = call.query;
    return {
      data: pageOf(membersFor(call, standings[status]), pageNo, pageSize).map((member) => ({
        SL_NO: member.memberKey,
        dikshyatri_name: member.fullName,
        guardian_name: member.guardianName,
        ritwiki_name: member.ritwikName,
        contactnumber: masked(member.contactNumber),
        permanentaddressline1: member.permanentAddressLine1,
        permanent_address: member.addressPermanent,
        presentaddressline2: member.presentAddressLine2,
        permanentpin: member.permanentPin,
        pin: member.recommendedPinCode,
      })),
    };
  },
  'GET v1/members/fetchRejectedDetailsData': (call) => {
    const { userId, rejectionType } = call.query;
    const asked = Object.entries(refusals)
      .filter(([type]) => matchesFilter(type, rejectionType))
      .map(([, status]) => status);
    const members = membersFor(
      call,
      ({ updatedBy, recordStatus }) =>
        matchesFilter(updatedBy, userId) && asked.includes(recordStatus),
    );
    return {
      data: members.map((member) => {
        const { state, district, pin, line } = addressOf(member);
        return {
          memKey: member.memberKey,
          dikshyarthiName: member.fullName,
          guardianName: member.guardianName,
          permState: state,
          permDistrict: district,
          permPincode: pin,
          permAddress: line,
          status: member.recordStatus,
        };
      }),
    };
  },
  'GET v1/fetchReachData': (call) => {
    const { store, query } = call;
    const type: keyof ReturnType<typeof reachTests> = query.type;
    const members = membersFor(call, reachTests(store, query)[type]);
    return {
      data: pageOf(members, query.pageNo, query.pageSize).map((member) => ({
        memKey: member.memberKey,
        fullName: member.fullName,
        guardianName: member.guardianName,
        ritwikName: member.ritwikName,
        address: addressOf(member).line,
        wishlistName: wishlistOf(store, member.memberKey)?.title,
        usersReached: new Set(reachesOf(store, member).map(({ by }) => by)).size,
      })),
    };
  },
  'GET v1/details/defaulter/dynamics': (call) => {
    const { store, query } = call;
    const hasChanged = lapseChanges[changesByKey[query.key]];
    const members = membersFor(call, (member) => {
      const lapse = lapseOf(store, member);
      return lapse && hasChanged(lapse, periodOf(query));
    });
    return {
      data: pageOf(members, query.pageNo, query.pageSize).map((member) => ({
        memKey: member.memberKey,
        memberName: member.fullName,
        guardianName: member.guardianName,
        ritwikName: member.ritwikName,
        address: addressOf(member).line,
        familyCode: member.memberFamilyCode,
        lastIstavrityDate: formatDate(personOf(store, member)?.lastOffering),
        contact: masked(member.contactNumber),
        updatedBy: userName(store, member.updatedBy),
      })),
    };
  },
};
