import { formatDate } from '../../src/common/dates';
import type { Operations } from '../operation';
import { fileCorrection } from '../shared/corrections';
import {
  choiceOf,
  familyOf,
  findMember,
  masked,
  membersWith,
  personOf,
  sealed,
} from '../shared/members';

export const memberUpdateOperations: Operations = {
  'GET v1/verifyMembers/:fc': ({ store, path }) => {
    const family = familyOf(store, path.fc);
    return { data: family.map(choiceOf), message: family.length ? 'Family code found' : undefined };
  },
  'POST v2/membersSearch': ({ store, body }) => ({
    data: membersWith(store, body.memberKey).map((member) => ({
      ...member,
      contactNumber: masked(member.contactNumber),
      memberShipDate: formatDate(member.memberShipDate),
      phlMemberCode: member.memCode,
    })),
  }),
  'GET v1/specificMember/:memberKey': ({ store, path }) => {
    const member = findMember(store, path.memberKey);
    const person = personOf(store, member);
    const seals = person && {
      encryptedMemCode: sealed(person.code),
      encryptedLastIshtabhrityDate: sealed(person.lastOffering),
    };
    return { data: { ...member, ...seals } };
  },
  'PATCH v1/members/:memberCode': ({ store, user, path, body }) => {
    fileCorrection(store, user, findMember(store, path.memberCode), {
      ...body,
      permanentAddressLine2: body.permanentLandmark,
      presentAddressLine2: body.presentLandmark,
    });
    return { message: 'Member details updated successfully' };
  },
};
